import { registerDevice } from '../../backend/device-registration'
import { loadOwnConfig } from '../../backend/own-config'
import { UserConfigSingleton } from '../../backend/records/user-config-singleton'
import { getHomeDocument, restoreHome } from '../../backend/rest-client/configuration'
import { getMapCheckedMap, type JsonMap } from '../../core/json-readers'
import { Loading } from '../../core/loading/loading'
import { currentSession } from '../../core/session'
import { platform } from '../../platform/device'
import { keepHomeDocument } from './home-document'
import { offerUpdate } from './offer-update'
import { showPopUp } from './pop-up'

/**
 * Loads what the trader may do, who he is and what his home tab shows. The last start's document stands there until
 * the new one comes, and stays when it doesn't.
 */
export class HomeTabController extends Loading<JsonMap | undefined> {
  /** Whether an update has been offered. One answer after another asks, so that none is offered twice. */
  private isConfigShown = Promise.resolve(false)

  constructor() {
    super(restoreHome())
  }

  readonly load = async () => {
    const session = currentSession()
    const config = this.loadConfig()
    // The very first one brings the key that the other services ask for.
    if (!UserConfigSingleton.userData.peek()) await config
    if (session.isOver) return
    void registerDevice()
    await this.getHomeData()
    void this.announce(config)
  }

  readonly retry = this.load

  readonly getHomeData = async () => {
    if (!this.isBeingReplaced) return this.ask(getHomeDocument, this.take)
    this.askIfOld()
    await this.latestAnswer
  }

  override readonly renew = () => this.askAgain(getHomeDocument, this.take)

  private readonly take = (home: JsonMap) => {
    // What is the same as before isn't drawn anew.
    if (JSON.stringify(home) !== JSON.stringify(this.value.peek())) this.value.value = home
    keepHomeDocument(home, this.shownSince!)
  }

  /** One page at a time comes over the home screen. On an iPhone the operator's word follows even after an update's. */
  private async announce(config: Promise<void>) {
    await config
    const isConfigShown = await this.isConfigShown
    const home = this.value.peek()
    if (home && (!isConfigShown || platform === 'ios')) await showPopUp(getMapCheckedMap(home, 'app_config'))
  }

  private async loadConfig() {
    const config = await loadOwnConfig()
    if (config.status !== 'done') return
    this.isConfigShown = this.isConfigShown.then((isShown) => isShown || offerUpdate(config.value))
  }
}
