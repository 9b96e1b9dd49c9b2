import { Component } from 'preact'
import { showToast } from '../../core/messages'
import { type AnyPage, pageStack } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { Failed } from './page-placeholders'

interface Props {
  page: AnyPage
}

/** What a page shows. Where that can't be drawn, the page says so and offers a way back; all others stay as they are. */
export class PageContent extends Component<Props, { isBroken?: boolean }> {
  override componentDidCatch(error: unknown) {
    // As if nobody had caught it: so it stands in the crash reports.
    reportError(error)
    const { page } = this.props
    this.setState({ isBroken: true })
    // Whatever the screen does at a press of back may be broken, too.
    page.onBack = () => (pageStack.pages.peek().length > 1 ? page.close() : pageStack.leaveApp())
    if (page.isFull) return
    page.close()
    showToast(getString('someWentWrong'))
  }

  private readonly drawAnew = () => this.setState({ isBroken: false })

  override render({ page }: Props) {
    if (!this.state.isBroken) return page.view
    return page.isFull && <Failed isPage message={getString('someWentWrong')} onRetry={this.drawAnew} />
  }
}
