import { signal } from '@preact/signals'
import { ArrowDownUp, ChevronRight, MapPin, RefreshCw } from 'lucide-preact'
import type { Mandi, MandiSummary } from '../../backend/mandi-rates/mandi'
import { getUserRoleEnum } from '../../core/app-preferences'
import { type MandiListProps, mandiDetailScreenIntent } from '../../navigation/mandi-intents'
import { goToDSFeedModule } from '../../navigation/market-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { fillTokens } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { SearchField } from '../../ui/fields/search-field'
import { NothingFound } from '../../ui/lists/notice-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { MandiCard } from './mandi-card'
import { MandiListController } from './mandi-list-controller'
import { getPriceRange } from './rate-wording'
import { RatedPicture } from './rated-picture'
import { ScrollMark } from './scroll-mark'
import { chooseSorting } from './sort-sheet'

/** Where a commodity is sold today, and for how much. */
export class MandiListScreen extends BaseScreen<MandiListProps> {
  private readonly controller = new MandiListController(this.props.commodity)
  /** The head of the page has been scrolled away. */
  private readonly isHeadGone = signal(false)

  override componentWillMount() {
    const { source } = this.props
    if (source !== undefined) sendGlobalEvent('app_mandi_rate_mandi_screen', 'PAGE_LOAD', { screen: source })
  }

  override onScreenReady() {
    void this.controller.mandis.reload()
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.search.dropPending()
  }

  private readonly changeCommodity = () => {
    sendGlobalEvent('app_mandi_rate_change_commodity', 'CLICK')
    this.performBack()
  }

  private readonly sort = async () => {
    sendGlobalEvent('app_mandi_rate_mandi_sort', 'CLICK')
    const { summary, sorting, sort } = this.controller
    const chosen = await chooseSorting({ sortings: summary.peek()!.sortings, chosen: sorting.peek()?.name })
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

  private shortHead() {
    const { commodityName, imageUrl } = this.props.commodity
    const summary = this.controller.summary.value
    return (
      <span class="flex items-center gap-3">
        <RatedPicture imageUrl={imageUrl} size={36} />
        <span class="min-w-0">
          <span class="subTitle2_14ptBold block truncate">{commodityName}</span>
          <span class="caption12ptRegular block truncate">{summary && getPriceRange(summary)}</span>
        </span>
      </span>
    )
  }

  override getToolBar() {
    const isHeadGone = this.isHeadGone.value
    return (
      <ToolBar
        title={isHeadGone ? this.shortHead() : <span class="sr-only">{this.props.commodity.commodityName}</span>}
        hasShadow={isHeadGone}
        onBack={this.performBack}
        actions={
          <Pressable
            id="change_commodity"
            label={getString('changeCommodity')}
            onTap={this.changeCommodity}
            class="subTitle2_14ptMedium flex h-12 shrink-0 items-center gap-2 rounded px-3"
          >
            {!isHeadGone && getString('changeCommodity')}
            <RefreshCw size={20} strokeWidth={1.5} />
          </Pressable>
        }
      />
    )
  }

  private head() {
    const { commodityName, imageUrl } = this.props.commodity
    const summary = this.controller.summary.value
    return (
      <div class="relative flex min-h-30 items-center gap-4 bg-primary px-4 pb-4 text-white">
        <ScrollMark onPass={(isPassed) => (this.isHeadGone.value = isPassed)} />
        <span class="rounded-full bg-white p-1">
          <RatedPicture imageUrl={imageUrl} size={72} />
        </span>
        <div class="min-w-0 flex-1">
          <p class="h4_20ptBold wrap-anywhere">{commodityName}</p>
          <p class="caption12ptRegular mt-0.5 flex flex-wrap items-center gap-x-3">
            <span class="flex items-center gap-1">
              <MapPin size={14} strokeWidth={1.5} />
              {summary?.mandiCount || '0'} {getString('mandis')}
            </span>
            {getString('rateQuintal')}
          </p>
          <p class="subTitle2_14ptBold mt-1">{summary && getPriceRange(summary)}</p>
        </div>
      </div>
    )
  }

  /** How many mandis there are, and their order; in a search, that it has found some. */
  private listTitle({ mandiCount }: MandiSummary) {
    const { search, mandis, sorting } = this.controller
    if (search.text.value)
      return (
        <h2 class="subTitle2_14ptMedium pt-3 text-ink-soft">
          {mandis.rows.value.length > 0 && getString('searchedMandis')}
        </h2>
      )
    return (
      <div class="flex items-center justify-between pt-1">
        <h2 class="subTitle2_14ptMedium text-ink-soft">
          {mandiCount} {getString('mandis')}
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
        {this.head()}
        {summary.value && (
          <div class="sticky top-0 z-10 border-line border-b bg-white px-4 pt-3 pb-1">
            <SearchField controller={typedText} searchHint={getString('searchYourMandi')} onChanged={type} />
            {this.listTitle(summary.value)}
          </div>
        )}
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
      </>
    )
  }

  override getBottomBar() {
    if (!this.controller.summary.value) return null
    const isBuyer = getUserRoleEnum() === 'ca'
    const title = getString(isBuyer ? 'buy_at_best_prices' : 'sell_at_best_prices')
    return (
      <div class="relative z-10 bg-white pb-[env(safe-area-inset-bottom)] shadow-[0_0_12px] shadow-shadow cramped:hidden">
        <Pressable
          id="view_mandi_rate_footer"
          onTap={this.openFeed}
          class="flex w-full items-center gap-3 px-4 py-3 text-left"
        >
          <span class="min-w-0 flex-1">
            <span class="subTitle2_14ptBold block text-ink">
              {fillTokens(title, { '%1$s': this.props.commodity.commodityName })}
            </span>
            <span class="caption12ptRegular block text-ink-soft">
              {getString(isBuyer ? 'suppliers_from_india' : 'buyers_from_india')}
            </span>
          </span>
          <span class="flex size-10 shrink-0 items-center justify-center rounded-full bg-primary text-white">
            <ChevronRight size={24} strokeWidth={1.5} />
          </span>
        </Pressable>
      </div>
    )
  }
}
