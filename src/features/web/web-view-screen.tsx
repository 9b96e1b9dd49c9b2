import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { WebFrame } from '../../ui/pages/web-frame'

interface Props {
  address: string
  /** Without one the page brings a header and a way back of its own. */
  title?: string | undefined
  /** The arrow steps back through the pages that the trader has come through, instead of closing the screen. */
  stepsBack?: boolean
}

/** A web page inside the app. */
export class WebViewScreen extends BaseScreen<Props> {
  /** The phone's back key takes the page one step back, and closes the screen when there is none. */
  private readonly stepBack = () => {
    if (history.state?.spares) history.back()
    else this.performBack()
  }

  override getPageName() {
    return this.props.title ? '' : 'Zorvi'
  }

  override getToolBar() {
    const { title, stepsBack } = this.props
    return title !== undefined && <ToolBar title={title} onBack={stepsBack ? this.stepBack : this.performBack} />
  }

  override getBody() {
    const { address, title, stepsBack } = this.props
    return <WebFrame address={address} title={title || 'Zorvi'} onBack={stepsBack ? this.stepBack : undefined} />
  }
}
