import { CircleX } from 'lucide-preact'
import { getMapCheckedString, getMapCheckedTruth, type JsonMap } from '../../core/json-readers'
import { sendGlobalEvent } from '../../platform/analytics'
import { installNewestVersion } from '../../platform/app-update'
import { getPageAddress } from '../../platform/page-address'
import { getServerChosenString, getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { FailureNotice } from '../../ui/lists/notice-view'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { WebFrame } from '../../ui/pages/web-frame'

/** What the operator says while the app is closed. */
const readAppMaintenanceData = (map: JsonMap) => ({
  /** A web page; without one the HTML of `data` is shown, and without that the app's own words. */
  url: getMapCheckedString(map, 'url'),
  data: getMapCheckedString(map, 'data'),
  isCloseShown: getMapCheckedTruth(map, 'close_button', false),
  isButtonShown: getMapCheckedTruth(map, 'enable_button', false),
  /** A key of our texts, or the text itself. */
  buttonText: getMapCheckedString(map, 'button_text'),
  /** What the start does after a tap on the button: "close", "update", "deeplink" or "retry". */
  buttonAction: getMapCheckedString(map, 'button_action'),
})

/** His words stand in the app's own letters, unless his document has chosen others. */
const inOwnFont = (html: string) =>
  `${html}<style>:where(html) { font-family: ${getComputedStyle(document.body).fontFamily} }</style>`

interface Props {
  notice: JsonMap
}

/** Stands before the whole app while the operator works on it. Closes with what the start is to do next. */
export class MaintenanceScreen extends BaseScreen<Props> {
  private readonly maintenance = readAppMaintenanceData(this.props.notice)

  override getPageName() {
    return 'Zorvi'
  }

  override onScreenReady() {
    sendGlobalEvent('app_maintenance_screen', 'PAGE_LOAD')
  }

  private readonly skip = () => {
    sendGlobalEvent('app_maintenance_screen_close', 'CLICK')
    this.context?.close('close')
  }

  private readonly lookAgain = () => this.context?.close('retry')

  private readonly act = async () => {
    const { buttonAction } = this.maintenance
    sendGlobalEvent('app_maintenance_select_cta', 'CLICK', { action: buttonAction })
    if (buttonAction === 'update') await changeWithLoader(installNewestVersion())
    this.context?.close(buttonAction)
  }

  override getBody() {
    const { url, data, isCloseShown } = this.maintenance
    return (
      <div class="size-full pt-[env(safe-area-inset-top)]">
        {url || data ? (
          <WebFrame
            title="Zorvi"
            {...(url ? { address: getPageAddress(url) } : { html: inOwnFont(data) })}
            allowed="autoplay; camera; microphone; geolocation"
          />
        ) : (
          <FailureNotice message={getString('appIsWorkedOn')} onRetry={this.lookAgain} />
        )}
        {isCloseShown && (
          <Pressable
            class="absolute top-[env(safe-area-inset-top)] right-0"
            label={getString('close')}
            id="close"
            onTap={this.skip}
          >
            <CircleX size={36} strokeWidth={1.5} class="fill-white text-ink-soft" />
          </Pressable>
        )}
      </div>
    )
  }

  override getBottomBar() {
    const { isButtonShown, buttonText } = this.maintenance
    return (
      isButtonShown && (
        <BottomButton title={getServerChosenString(buttonText)} isAsWritten id="button_action" onTap={this.act} />
      )
    )
  }
}
