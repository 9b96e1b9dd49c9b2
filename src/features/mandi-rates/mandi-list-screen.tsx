import { signal } from '@preact/signals'
import { ArrowDownUp, ArrowLeftRight } from 'lucide-preact'
import { createRef } from 'preact'
import type { Mandi, MandiSummary } from '../../backend/mandi-rates/mandi'
import { type MandiListProps, mandiDetailScreenIntent, returnToRates } from '../../navigation/mandi-intents'
import { goToDSFeedModule } from '../../navigation/market-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { SearchField } from '../../ui/fields/search-field'
import { NothingFound } from '../../ui/lists/notice-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { findScroller } from '../../ui/lists/scroller'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { Shimmer } from '../../ui/skeletons/shimmer'
import { BestPriceFooter } from './best-price-footer'
import { CommodityHead, CommodityTitle } from './commodity-head'
import { MandiCard } from './mandi-card'
import { MandiListController } from './mandi-list-controller'
import { ScrollMark } from './scroll-mark'
import { chooseSorting } from './sort-sheet'

/** Where a commodity is sold today, and for how much. */
export class MandiListScreen extends BaseScreen<MandiListProps> {
  private readonly controller = new MandiListController(this.props.commodity)
  private readonly isHeadGone = signal(false)
  private readonly pinned = createRef<HTMLDivElement>()

  override componentDidMount() {
    super.componentDidMount()
    const { source } = this.props
    if (source !== undefined) sendGlobalEvent('app_mandi_rate_mandi_screen', 'PAGE_LOAD', { screen: source })
    this.untilGone(
      this.controller.mandis.state.subscribe((state) => {
        if (state === 'loading') this.scrollToFirstRow()
      }),
    )
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.search.dropPending()
  }

  override onScreenReady() {
    void this.controller.mandis.reload()
  }

  /** A new list begins below what is pinned, however far he had read the one before. */
  private scrollToFirstRow() {
    const pinned = this.pinned.current
    const head = pinned?.previousElementSibling
    const page = findScroller(pinned)
    if (head && page) page.scrollTop = Math.min(page.scrollTop, head.clientHeight)
  }

  private readonly changeCommodity = () => {
    sendGlobalEvent('app_mandi_rate_change_commodity', 'CLICK')
    returnToRates()
  }

  private readonly sort = async () => {
    sendGlobalEvent('app_mandi_rate_mandi_sort', 'CLICK')
    const { summary, sorting, sort } = this.controller
    const chosen = await chooseSorting({ sortings: summary.peek()?.sortings ?? [], chosen: sorting.peek()?.name })
    if (chosen) sort(chosen)
  }

  private readonly openMandi = (mandi: Mandi) => {
    sendGlobalEvent('app_mandi_rate_mandi_select', 'CLICK')
    mandiDetailScreenIntent({ commodity: this.props.commodity, mandi })
  }

  private readonly openFeed = () => {
    goToDSFeedModule(this.props.commodity.id)
    sendGlobalEvent('mob_ds_feed', 'CLICK', {
      source_page: 'app_mandi_rate_mandi_screen',
      landing_page: 'app_ds_feed',
    })
  }

  override getToolBar() {
    const { commodity } = this.props
    const isHeadGone = this.isHeadGone.value
    return (
      <ToolBar
        title={
          isHeadGone ? (
            <CommodityTitle commodity={commodity} summary={this.controller.summary.value} />
          ) : (
            <span class="sr-only">{commodity.commodityName}</span>
          )
        }
        hasShadow={isHeadGone}
        onBack={this.performBack}
        actions={
          <Pressable
            id="change_commodity"
            label={getString('changeCommodity')}
            onTap={this.changeCommodity}
            class="subTitle2_14ptMedium flex h-12 shrink-0 items-center gap-2 rounded px-3"
          >
            {!isHeadGone && <span class="tight:sr-only">{getString('changeCommodity')}</span>}
            <ArrowLeftRight size={20} strokeWidth={1.5} />
          </Pressable>
        }
      />
    )
  }

  /** How many mandis there are, and in which order; after a search, that it has found some. */
  private listTitle({ mandiCount }: MandiSummary) {
    const { search, mandis, sorting } = this.controller
    if (search.text.value)
      return mandis.rows.value.length > 0 && <h2 class="subTitle2_14ptMedium py-3">{getString('searchedMandis')}</h2>
    return (
      <div class="flex items-center justify-between pt-1">
        <h2 class="subTitle2_14ptMedium">
          {mandiCount || '--'} {getString('mandis')}
        </h2>
        <Pressable
          id="sort_mandis"
          onTap={this.sort}
          class="subTitle2_14ptMedium flex h-10 items-center gap-2 rounded text-green-dark"
        >
          {sorting.value?.name ?? getString('sortBy')}
          <ArrowDownUp size={18} strokeWidth={1.5} />
        </Pressable>
      </div>
    )
  }

  private readonly drawMandi = (mandi: Mandi) => <MandiCard mandi={mandi} onTap={() => this.openMandi(mandi)} />

  override getBody() {
    const { mandis, search, typedText, type, summary } = this.controller
    return (
      <>
        <CommodityHead commodity={this.props.commodity} summary={summary.value}>
          <ScrollMark onPass={(isPassed) => (this.isHeadGone.value = isPassed)} />
        </CommodityHead>
        {!summary.value && mandis.state.value === 'loading' && (
          <div class="h-27 px-4 pt-3">
            <Shimmer class="h-12" />
          </div>
        )}
        {summary.value && (
          <div ref={this.pinned} class="sticky top-0 z-10 border-line border-b bg-white px-4 pt-3 pb-1 text-ink-soft">
            <SearchField controller={typedText} searchHint={getString('searchYourMandi')} onChanged={type} />
            {this.listTitle(summary.value)}
          </div>
        )}
        <div class="[--pinned:106px]">
          <PagedListView
            list={mandis}
            empty={
              <NothingFound
                message={getString(search.text.value ? 'searchedMandiNotFound' : 'noMandiAvailableForCommodity')}
              />
            }
          >
            {this.drawMandi}
          </PagedListView>
        </div>
      </>
    )
  }

  override getBottomBar() {
    const { commodityName } = this.props.commodity
    return this.controller.summary.value && <BestPriceFooter commodityName={commodityName} onTap={this.openFeed} />
  }
}
