import { X } from 'lucide-preact'
import { Submit } from '../../core/once/submit'
import { sendGlobalEvent } from '../../platform/analytics'
import { colorStatusBar } from '../../platform/status-bar'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { ServerHtml } from '../../ui/cards/server-html'
import { installUpdate } from '../../ui/overlays/install-update'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'
import { UniversalMediaView } from '../../ui/pictures/universal-media-view'
import { ZorviMark } from '../../ui/pictures/zorvi-mark'

interface Props {
  /** There is no way past a forced update, as long as there is one to install. */
  kind: 'optional' | 'forced'
  animation: string
  /** What the new version brings, as HTML. */
  changeLog: string
  newVersion: string
  installedVersion: string
}

/** Where the operator has sent no animation, or it doesn't come. */
const ownPicture = (
  <span class="flex items-center justify-center bg-green-soft">
    <ZorviMark size={96} />
  </span>
)

const statusBarGrey = '#9e9e9e'

/** Tells of a newer version and installs it. */
export class AppUpdateScreen extends BaseScreen<Props> {
  private readonly isForced = this.props.kind === 'forced'

  override componentDidMount() {
    super.componentDidMount()
    colorStatusBar(statusBarGrey)
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    colorStatusBar()
  }

  override onScreenReady() {
    sendGlobalEvent('app_update_screen', 'PAGE_LOAD', { type: this.props.kind })
  }

  override onSystemBackPress() {
    return this.isForced
  }

  private tellChoice(action: 'Yes' | 'No') {
    const { installedVersion, newVersion } = this.props
    sendGlobalEvent('app_update_action', 'CLICK', { action, from_v: installedVersion, to_v: newVersion })
  }

  private readonly update = new Submit(async () => {
    this.tellChoice('Yes')
    if (!(await installUpdate())) this.context?.close()
  })

  private readonly decline = () => {
    this.tellChoice('No')
    this.performBack()
  }

  override getBody() {
    const { animation, changeLog, newVersion } = this.props
    return (
      <div class="flex min-h-full flex-col">
        <UniversalMediaView
          imagePath={animation}
          mediaTypeEnum="LOTTIE"
          fit="fill"
          placeholder={ownPicture}
          errorView={ownPicture}
          class="aspect-3/2 w-full"
        />
        {!this.isForced && (
          <div class="absolute top-[env(safe-area-inset-top)] left-1 flex h-14 items-center text-white">
            <ToolBarAction
              icon={<X size={24} class="box-content rounded-full bg-veil p-1" />}
              label={getString('close')}
              id="close"
              onTap={this.decline}
            />
          </div>
        )}
        <h1 class="h4_20ptBold px-4 pt-4">{getString('newUpdateAvailable')}</h1>
        <p class="subTitle2_14ptBold flex gap-4 px-4 pt-3 pb-2">
          <span class="flex-1 text-ink-soft">{getString('aboutUpdate')}</span>
          <span>{newVersion}</span>
        </p>
        <ServerHtml html={changeLog} class="body2_14ptRegular px-4 pb-4" />
      </div>
    )
  }

  override getBottomBar() {
    return (
      <div class="flex flex-col gap-3 p-4 pb-[max(16px,env(safe-area-inset-bottom))]">
        <PrimaryButton
          title={getString('update')}
          class="bg-green-dark text-white"
          id="update"
          onTap={this.update.run}
        />
        {!this.isForced && <SecondaryButton title={getString('not_now')} id="not_now" onTap={this.decline} />}
      </div>
    )
  }
}
