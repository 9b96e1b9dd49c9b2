import { Component } from 'preact'
import { after } from '../../core/after'
import type { JsonMap } from '../../core/json-readers'
import { recordsRestored } from '../../core/lasting-records'
import { type Message, shownMessage } from '../../core/messages'
import { currentSession } from '../../core/session'
import { openScreen } from '../../navigation/open-screen'
import { pageStack } from '../../navigation/page-stack'
import { openFirstScreen, prefetchFirstScreen } from '../../navigation/start-intents'
import { untilQuiet } from '../../navigation/until-quiet'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellInstalledUpdate } from '../../platform/app-update'
import { getDeviceInfo } from '../../platform/device'
import { launchURL } from '../../platform/launchers'
import { maintenanceNotice } from '../../platform/remote-config'
import { keepAppOnPhone } from '../../platform/service-worker'
import { SplashController } from './splash-controller'
import { restartSplashTime, untilMarkSeen, waitBehindMark } from './splash-time'

/** The window itself draws the mark before any script has arrived. */
const picture = document.getElementById('splash')

/** Whose mark it is: a second start begins before the screen of the first has gone. */
let latest: SplashScreen | undefined

let showHeldMessage = () => {}

/** What is said while the mark stands would lie behind it. The last of it waits until the mark has gone. */
function holdMessages() {
  showHeldMessage()
  let held: Message | undefined
  const stop = shownMessage.subscribe((message) => {
    if (!message) return
    held = message
    shownMessage.value = undefined
  })
  showHeldMessage = () => {
    stop()
    if (held) shownMessage.value = held
    held = undefined
  }
}

function takeMarkAway() {
  picture?.remove()
  showHeldMessage()
}

class SplashScreen extends Component<{ loginLink: string | undefined }> {
  private readonly controller = new SplashController(this.props.loginLink)
  /** When it ends meanwhile, the logout brings a splash of its own. */
  private readonly session = currentSession()

  override componentDidMount() {
    latest = this
    holdMessages()
    if (picture && !picture.isConnected) {
      document.body.append(picture)
      restartSplashTime()
    }
    void this.start()
  }

  /** The next screen has been drawn under the mark meanwhile, so it stands there at once. */
  override async componentWillUnmount() {
    await untilMarkSeen()
    tellInstalledUpdate()
    if (latest === this) takeMarkAway()
    void keepAppOnPhone()
  }

  private async start() {
    this.controller.restore()
    await getDeviceInfo()
    sendGlobalEvent('app_splash_screen', 'PAGE_LOAD')
    await this.controller.takeLink()
    const loaded = this.controller.load()
    const settled = this.controller.untilSettled()
    prefetchFirstScreen(this.controller.firstScreen)
    await Promise.all([waitBehindMark(loaded), recordsRestored])
    const maintenance = await this.controller.findMaintenance()
    if (this.session.isOver) return
    if (maintenance) await this.showMaintenance(maintenance)
    else this.goOn()
    await settled
    if (maintenanceNotice.peek() && maintenanceNotice.peek() !== maintenance) await this.startAnew()
  }

  /** For a notice that has come when he was in already. */
  private async startAnew() {
    await untilQuiet()
    if (latest === this) splashScreenIntent(this.controller.loginLink)
  }

  private readonly goOn = () => {
    const { firstScreen, loginLink, codeStep } = this.controller
    openFirstScreen(firstScreen, { loginLink, codeStep })
  }

  private async showMaintenance(maintenance: JsonMap): Promise<void> {
    await untilMarkSeen()
    takeMarkAway()
    const load = () => import('./maintenance-screen').then(({ MaintenanceScreen }) => MaintenanceScreen)
    const page = openScreen<string, { notice: JsonMap }>(load, { notice: maintenance })
    const stop = maintenanceNotice.subscribe((newest) => {
      if (newest !== maintenance) page.close(newest ? 'retry' : 'close')
    })
    const wish = await page.closed
    stop()
    if (this.session.isOver) return
    switch (wish) {
      case 'close':
        return this.goOn()
      case 'retry':
      case 'update':
        return splashScreenIntent(this.controller.loginLink)
      case 'deeplink':
        if (typeof maintenance.deeplink === 'string') launchURL(maintenance.deeplink)
        return this.showMaintenance(maintenance)
      default:
        // Where the window can't be left, the notice comes back instead of an empty page.
        pageStack.leaveApp()
        await after(500)
        return this.showMaintenance(maintenance)
    }
  }

  override render() {
    return null
  }
}

/** Its code is there from the outset: nobody could try again behind the mark. A new start goes on with his login link. */
export const splashScreenIntent = (loginLink?: string) =>
  void pageStack.openAlone(<SplashScreen loginLink={loginLink} />)
