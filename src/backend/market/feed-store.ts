import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { Loading } from '../../core/loading/loading'
import { done, type Outcome } from '../../core/outcome'
import { currentSession, onLogOut } from '../../core/session'
import type { DSMasterDataModel } from '../records/ds-master-data-model'
import { UserProfileSingleton } from '../records/user-profile-singleton'
import { getMarketConfig } from '../rest-client/market'
import { ownMarketChanged } from './market-news'

/** Between the attempts: without it no rate has a unit, and no way leads to his first post or call. */
const pauses = [2000, 10_000]

/** What every screen of the market knows: how it is set up for the trader, its units, and who he is. */
class FeedStore extends Loading<DSMasterDataModel | undefined> {
  private answer: Promise<Outcome<DSMasterDataModel>> = Promise.resolve({ status: 'ended' })

  constructor() {
    super(undefined)
  }

  /** Fetches the configuration anew. The one that is known stays until the answer comes. */
  readonly reload = () =>
    this.ask(
      () => {
        this.answer = getMarketConfig()
        return this.answer
      },
      (config) => {
        AppPreferences.opsCareNumber = config.opsContact
        AppPreferences.hasFeedTicker = config.tickerFlag && config.tickerText !== ''
        AppPreferences.hasOwnLists = config.contactedCount !== 0 || config.postsCount !== 0
        this.value.value = config
      },
    )

  override readonly renew = this.reload

  /** The configuration that is known already or on its way; the back end is asked only where there is neither. */
  readonly load = async (): Promise<Outcome<DSMasterDataModel>> => {
    const config = this.value.peek()
    if (config) return done(config)
    if (this.isMissing) void this.reload()
    return this.answer
  }

  /** Neither known nor on its way. */
  get isMissing() {
    return !this.value.peek() && !this.isLoading.peek()
  }

  /** Fetches it anew. Where that fails, it is tried again after a while, for which nobody waits. */
  readonly insist = async () => {
    await this.reload()
    void this.tryAgain()
  }

  readonly retry = this.insist

  private async tryAgain() {
    const session = currentSession()
    for (const pause of pauses) {
      if (this.failure.peek()) await after(pause)
      if (this.failure.peek() && !session.isOver) await this.reload()
    }
  }

  readonly forget = () => {
    this.isLoading.value = false
    this.value.value = undefined
  }

  /** The name of a unit by its code, "" for one that the configuration lacks. */
  readonly unitName = (code: string) => this.value.value?.quantityUnits.find(({ id }) => id === code)?.value ?? ''

  /** What a post says of whoever publishes it, until he changes it. */
  get ownFacts() {
    return {
      contactName: AppPreferences.profileName,
      organisation: AppPreferences.profileBusinessName,
      mobileNumber: AppPreferences.mobileNumber,
      place: UserProfileSingleton.userData.peek()?.district,
      commodity: UserProfileSingleton.getBusinessItems()[0],
    }
  }
}

export const feedStore = new FeedStore()

onLogOut('records', feedStore.forget)

// After a post or a call the market shows new counts, wherever that was.
ownMarketChanged.listen(feedStore.insist)
