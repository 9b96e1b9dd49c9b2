import { computed } from '@preact/signals'
import type { CommodityRate } from '../../backend/mandi-rates/commodity-rates'
import { getRateBanners } from '../../backend/mandi-rates/rate-banners'
import { pageAfter } from '../../backend/records/pages'
import { getCommodityRates } from '../../backend/rest-client/mandi-rates'
import { getTruckConfig } from '../../backend/trucks/truck-config'
import { AppPreferences } from '../../core/app-preferences'
import { Loadable } from '../../core/loading/loadable'
import { PagedList, type PageOf } from '../../core/loading/paged-list'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { sendGlobalEvent } from '../../platform/analytics'
import { VoiceSearchController } from '../../platform/voice-search'
import { RateSearch } from './rate-search'

/** What each commodity costs today, or each that a search finds. */
export class CommodityRatesController {
  readonly rates = new PagedList((_, rowsBefore) => this.loadPage(rowsBefore), {
    // A commodity may stand among the trader's own and among the others. One without an id is known by its name.
    keyOf: ({ isOwn, id, defaultName }: CommodityRate) => `${isOwn} ${id || defaultName}`,
  })
  /** There are rates for the trader's own commodities, and for no others. */
  readonly hasOnlyOwn = computed(() => this.rates.isComplete.value && this.rates.rows.value.at(-1)?.isOwn === true)
  readonly search = new RateSearch(() => this.rates.reload())
  readonly voice = new VoiceSearchController()
  private readonly truckConfig = new Loadable(getTruckConfig)

  /** The one for trucks follows their configuration, and until it comes what the last one said. */
  readonly banners = computed(() => {
    const isTruckOffered = this.truckConfig.value.value?.isCardShown ?? AppPreferences.logisticCardEnabled
    return getRateBanners().filter(({ type }) => type !== 'LOGISTIC' || isTruckOffered)
  })

  readonly load = () => {
    void this.truckConfig.reload()
    return this.rates.reload()
  }

  private async loadPage(rowsBefore: number): Promise<Outcome<PageOf<CommodityRate>>> {
    const { mobileNumber: mobile } = AppPreferences
    const reply = await getCommodityRates({ mobile, commodity: this.search.text.peek(), rowsBefore })
    return mapOutcome(reply, pageAfter(rowsBefore))
  }

  readonly type = (text: string) => {
    if (text)
      sendGlobalEvent('app_mandi_rate_commodity_search', 'CLICK', {
        commodity: text,
        is_voice_search: this.voice.hasResult ? 'Yes' : 'No',
      })
    this.voice.hasResult = false
    this.search.type(text)
  }

  /** How the trader has found a commodity, as events name it. */
  sourceOf({ isOwn }: CommodityRate) {
    if (this.search.text.peek()) return 'search'
    return isOwn ? 'my_commodities' : 'more'
  }

  get ownCommodityIds() {
    return this.rates.rows.peek().flatMap(({ isOwn, id }) => (isOwn && id ? [id] : []))
  }
}
