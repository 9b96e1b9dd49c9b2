/*
 * Shows the price of a commodity in one mandi as a card, with a chart and a list of days below it.
 * The card is drawn at once from the props, while the rest waits for the price trend. One
 * controller feeds all three, so the answer can also bring the card a newer price. A mark at the
 * top of the card tells when it is scrolled away, and the tool bar then shows the title.
 */
import { signal } from '@preact/signals'
import { MapPin } from 'lucide-preact'
import { getDay } from '../../core/dates'
import type { MandiDetailProps } from '../../navigation/mandi-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { DividerDottedLine } from '../../ui/cards/divider'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { NothingFound } from '../../ui/lists/notice-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { Shimmer } from '../../ui/skeletons/shimmer'
import { DailyRates } from './daily-rates'
import { Distance } from './mandi-card'
import { MandiDetailController } from './mandi-detail-controller'
import { PriceTrend } from './price-trend'
import { getPrice, getPriceRange, nameDay } from './rate-wording'
import { ScrollMark } from './scroll-mark'

/** What a commodity costs in one mandi, and how that has moved in a week. */
export class MandiDetailScreen extends BaseScreen<MandiDetailProps> {
  /**
   * The base constructor has run by now, so the props are set. The controller keeps them as its
   * opener for good.
   */
  private readonly controller = new MandiDetailController(this.props)
  /** The card that names the mandi has been scrolled away. */
  private readonly isHeadGone = signal(false)

  override onScreenReady() {
    sendGlobalEvent('app_mandi_rate_info_screen', 'PAGE_LOAD')
    void this.controller.rates.reload()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  override getToolBar() {
    const { mandi, commodity } = this.props
    // While the card is in sight the title is hidden from the eye only; screen readers still find
    // it.
    const title = (
      <span class={this.isHeadGone.value ? 'block' : 'sr-only'}>
        <span class="subTitle1_16ptBold block truncate">{mandi.market}</span>
        <span class="caption12ptRegular block truncate">{commodity.commodityName}</span>
      </span>
    )
    return <ToolBar title={title} hasShadow={this.isHeadGone.value} onBack={this.performBack} />
  }

  private head() {
    const { mandi, commodity } = this.props
    // Only the date and the prices follow the latest rate; market, distance and unit stay those of
    // the mandi. If 1,500 of 15 March was tapped and the trend has the same rate and a newer 1,600
    // of 16 March, the card shows the latter.
    const latest = this.controller.latest.value
    // Where the date cannot be read, the commodity's name stands alone.
    const day = getDay(latest.arrivalDate)
    return (
      <div class="relative px-4">
        <ScrollMark onPass={(isPassed) => (this.isHeadGone.value = isPassed)} />
        <div class="absolute inset-x-0 top-0 h-11 bg-primary" />
        <section class="relative rounded-lg bg-white p-4 shadow-md shadow-shadow">
          <div class="flex items-start justify-between gap-3">
            <h2 class="h4_20ptBold min-w-0 wrap-anywhere text-ink">{mandi.market}</h2>
            <Distance mandi={mandi} class="caption12ptMedium rounded-full bg-red px-2.5 py-1 text-white" />
          </div>
          <p class="body2_14ptRegular mt-1 flex items-center gap-1 text-ink-soft">
            <MapPin size={16} strokeWidth={1.5} class="shrink-0" />
            {mandi.district} ({mandi.state})
          </p>
          <DividerDottedLine class="my-3 text-ink-faint" />
          <p class="body2_14ptMedium text-ink-soft">
            {commodity.commodityName} {day && nameDay(day, 'rateToday', 'yesterdayRate')}
          </p>
          <div class="mt-2 flex items-center gap-4">
            <CommodityPicture isCircular imageUrl={commodity.imageUrl} size={64} />
            <p class="min-w-0 flex-1">
              <span class="h3_24ptBold text-ink">{getPrice(latest.modalPrice)}</span>
              <wbr />
              <span class="body2_14ptRegular text-ink-soft">/{mandi.rateUnit}</span>
              <span class="body2_14ptMedium block text-green-dark">{getPriceRange(latest)}</span>
            </p>
          </div>
        </section>
      </div>
    )
  }

  /**
   * The head stands outside the load state, so it stays in sight while the trend loads, fails or
   * turns out empty.
   */
  override getBody() {
    // The list gets the days as they were loaded, while the chart takes the sorted and readable
    // ones from the controller. A day may therefore be listed but have no point in the chart.
    const { rates } = this.controller
    return (
      <>
        {this.head()}
        <LoadStateView
          source={rates}
          skeleton={<Shimmer class="mt-4 h-80" />}
          empty={<NothingFound message={getString('noDataAvailable')} />}
        >
          {(days) => (
            <>
              <PriceTrend
                title={`${this.props.commodity.commodityName} ${getString('rateTrend')}`}
                controller={this.controller}
              />
              <DailyRates rates={days} />
            </>
          )}
        </LoadStateView>
      </>
    )
  }
}
