/*
 * Shows a paged list of commodity rates with headings and banners between its sections, and a
 * search with voice input in the tool bar. The controller holds rates, query and banners;
 * BarSearch hands it what is typed, and its signals redraw the page. While a query is set, the
 * section headings and banners give way to a search heading. Loading begins in onScreenReady.
 */
import type { CommodityRate } from '../../backend/mandi-rates/commodity-rates'
import type { BannerModel } from '../../backend/records/banner-model'
import { AppPreferences } from '../../core/app-preferences'
import { mandiListIntent } from '../../navigation/mandi-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { getVoiceSearchView } from '../../ui/fields/voice-search-button'
import { NothingFound } from '../../ui/lists/notice-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { BarSearch } from '../../ui/pages/bar-search'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { tapBanner } from './banner-taps'
import { BannersCarousel } from './banners-carousel'
import { CommodityRateCard } from './commodity-rate-card'
import { CommodityRatesController } from './commodity-rates-controller'

const Heading = ({ title, subtitle }: { title: string; subtitle?: string }) => (
  <div class="px-4 pt-4 pb-2">
    <h2 class="subTitle1_16ptBold text-ink">{title}</h2>
    {subtitle && <p class="caption12ptRegular mt-0.5 text-ink-soft">{subtitle}</p>}
  </div>
)

/** Where the mandi rates begin: what each commodity costs today, the trader's own first. */
export class CommodityRatesScreen extends BaseScreen {
  /**
   * Has to stand before the search, whose initializer reads its type handler: class fields are set
   * in the order of their declaration.
   */
  private readonly controller = new CommodityRatesController()
  private readonly search = new BarSearch({ onSearchQuery: this.controller.type })

  override onScreenReady() {
    sendGlobalEvent('app_mandi_rate_commodity_screen', 'PAGE_LOAD')
    void this.controller.load()
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    // A query that still waits would otherwise reload the rates for a page that is gone.
    this.controller.search.dropPending()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  private readonly openMandis = (rate: CommodityRate) => {
    sendGlobalEvent('app_mandi_rate_commodity_select', 'CLICK', {
      commodity_name: rate.commodityName,
      source: this.controller.sourceOf(rate),
    })
    mandiListIntent({ commodity: rate, source: 'mandi' })
  }

  private readonly openBanner = (banner: BannerModel, index: number) => {
    // Read at the moment of the tap. The handler uses peek for the banners, as it needs their
    // number but no subscription.
    const { banners, ownCommodityIds } = this.controller
    return tapBanner(banner, { index, total: banners.peek().length, commodityIds: ownCommodityIds })
  }

  override getToolBar() {
    return (
      <ToolBar
        title={getString('mandiRates')}
        onBack={this.performBack}
        search={this.search}
        searchHint={getString('searchCommodity')}
        voice={getVoiceSearchView(AppPreferences.isMandiListVoiceSearchEnabled, {
          controller: this.controller.voice,
          onResult: this.search.hear,
        })}
      />
    )
  }

  private searchHeading() {
    const { rates, search } = this.controller
    // The field is open but empty, so the list still holds all rates and there is no result to
    // count.
    if (!search.text.value) return <Heading title={getString('searchTOFilterResult')} />
    // The total is shown only once the list is ready, padded to two digits: 7 becomes (07), and 12
    // stays (12).
    const count = rates.state.value === 'ready' ? ` (${String(rates.total.value).padStart(2, '0')})` : ''
    return <Heading title={`${getString('searchResults')}${count}`} />
  }

  /** Between the trader's own commodities and the others stands what the operator has to say, but not in a search. */
  private sectionHeading(isOwn: boolean) {
    if (this.controller.search.text.value) return null
    if (isOwn) return <Heading title={getString('yourCommodities')} subtitle={getString('commoditiesYouSaved')} />
    return (
      <>
        <BannersCarousel banners={this.controller.banners.value} onTap={this.openBanner} />
        <Heading title={getString('moreCommodities')} />
      </>
    )
  }

  /**
   * For the first row above is undefined, which differs from both true and false, so a heading is
   * drawn there too. With the rows own, own, other, headings stand above the first and the third.
   */
  private readonly drawRate = (rate: CommodityRate, above: CommodityRate | undefined) => (
    <>
      {above?.isOwn !== rate.isOwn && this.sectionHeading(rate.isOwn)}
      <CommodityRateCard rate={rate} onTap={() => this.openMandis(rate)} />
    </>
  )

  override getBody() {
    // Where the trader's own are the only rates, no row of the others calls for the second
    // heading. It then follows below the list, so the banners are still seen. An empty list brings
    // the same heading in its empty view.
    const { rates, hasOnlyOwn } = this.controller
    return (
      <>
        <PagedListView
          list={rates}
          header={this.search.isOpen.value && this.searchHeading()}
          empty={
            <>
              {this.sectionHeading(false)}
              <NothingFound message={getString('searchedCommodityNotAvailable')} />
            </>
          }
        >
          {this.drawRate}
        </PagedListView>
        {hasOnlyOwn.value && this.sectionHeading(false)}
      </>
    )
  }
}
