import { signal } from '@preact/signals'
import type { Mandi, MandiSorting, MandiSummary } from '../../backend/mandi-rates/mandi'
import { pageAfter } from '../../backend/records/pages'
import { getMandiRates } from '../../backend/rest-client/mandi-rates'
import { AppPreferences } from '../../core/app-preferences'
import { PagedList, type PageOf } from '../../core/loading/paged-list'
import { mapOutcome, type Outcome } from '../../core/outcome'
import type { RatedCommodity } from '../../navigation/mandi-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { RateSearch } from './rate-search'

/** A mandi may quote a commodity more than once, say for two varieties. */
const getMandiKey = ({ market, district, minPrice, modalPrice, maxPrice }: Mandi) =>
  [market, district, minPrice, modalPrice, maxPrice].join()

/** The mandis that quote one commodity, in the order that the trader has chosen. */
export class MandiListController {
  readonly mandis = new PagedList((_, rowsBefore) => this.loadPage(rowsBefore), {
    keyOf: getMandiKey,
    hasLastingKey: () => false,
  })
  readonly search = new RateSearch(() => this.mandis.reload())
  /** What stands in the search field. */
  readonly typedText = signal('')
  readonly sorting = signal<MandiSorting | undefined>(undefined)
  /** The commodity over all mandis; nothing until the first page is there. */
  readonly summary = signal<MandiSummary | undefined>(undefined)

  constructor(private readonly commodity: RatedCommodity) {}

  private async loadPage(rowsBefore: number): Promise<Outcome<PageOf<Mandi>>> {
    const { userLatitude: latitude, userLongitude: longitude } = AppPreferences
    const { field = '', type = '' } = this.sorting.peek() ?? {}
    const reply = await getMandiRates({
      commodity: this.commodity.defaultName,
      latitude,
      longitude,
      market: this.search.text.peek(),
      sortBy: field,
      sortType: type,
      rowsBefore,
    })
    // A later page may come without it.
    if (reply.status === 'done' && (rowsBefore === 0 || reply.value.mandiCount)) this.summary.value = reply.value
    return mapOutcome(reply, pageAfter(rowsBefore))
  }

  readonly type = (text: string) => {
    sendGlobalEvent('app_mandi_rate_mandi_search', 'CLICK', { mandi: text })
    this.search.type(text)
  }

  /** Lists all mandis anew in this order. */
  readonly sort = (sorting: MandiSorting) => {
    this.sorting.value = sorting
    this.typedText.value = ''
    this.search.empty()
    void this.mandis.reload()
  }
}
