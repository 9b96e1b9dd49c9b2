import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { getOrderPrice, getPerUnit } from '../../backend/market/post-wording'
import type { RateChangesModel } from '../../backend/market/rate-changes-model'
import { getFormattedAmountWithRupeeSymbol, unitPricePerKg } from '../../core/money'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString, type TextKey } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { DividerDottedLine } from '../../ui/cards/divider'
import { BaseSheet } from '../../ui/overlays/base-sheet'
import { openSheet } from '../../ui/overlays/open-overlay'

interface Props {
  /** With the rate that the trader has seen. */
  post: DSListItemModel
  rate: RateChangesModel
  /** What an order costs at the new rate, where one is about to be sent. */
  newTotal?: number | undefined
}

interface RateProps {
  label: TextKey
  id: string
  price: string
  unit: string
  look: { label: string; price: string }
}

const Rate = ({ label, id, price, unit, look }: RateProps) => (
  <div class="flex flex-wrap items-baseline justify-between gap-x-3">
    <dt class={look.label} data-testid={`tv_${id}`}>
      {getString(label)}
    </dt>
    <dd class="subTitle1_16ptRegular text-ink" data-testid={`tv_${id}_with_unit`}>
      <b class={look.price}>{price}</b>
      {unit}
    </dd>
  </div>
)

const looks = {
  new: { label: 'subTitle1_16ptMedium text-ink', price: 'font-bold text-berry' },
  old: { label: 'subTitle1_16ptRegular text-ink-soft', price: 'font-bold' },
}

/** Says that something costs more or less than the trader has read, before he orders it. */
class RateChangesBottomSheet extends BaseSheet<Props> {
  protected override readonly closeId = 'close_bottom_sheet'
  private readonly isClientManaged = this.props.post.isManagedClient ? 'Yes' : 'No'

  override sendLoadEvent() {
    sendGlobalEvent('app_ds_feed_order_rate_popup', 'PAGE_LOAD', {
      screen: this.props.newTotal === undefined ? 'initial' : 'confirm',
      managed_client: this.isClientManaged,
    })
  }

  private readonly confirm = () => {
    const { post, rate } = this.props
    sendGlobalEvent('app_ds_feed_order_rate_popup_submit', 'CLICK', {
      old_rate: unitPricePerKg(post.rateUnit, post.minPrice) ?? 'null',
      new_rate: unitPricePerKg(rate.rateUnit, rate.minPrice) ?? 'null',
      managed_client: this.isClientManaged,
    })
    this.context?.close(true)
  }

  override getTitle() {
    return getString('info')
  }

  override getHeaderDecoration() {
    return 'bg-ground'
  }

  private rate(kind: 'new' | 'old', rate: Pick<RateChangesModel, 'minPrice' | 'rateUnit'>) {
    const name = kind === 'new' ? 'updated_buying_rate' : 'old_buying_rate'
    const price = getOrderPrice({ ...this.props.post, ...rate })
    return <Rate label={name} id={name} price={price} unit={getPerUnit(rate)} look={looks[kind]} />
  }

  override getBody() {
    const { post, rate, newTotal } = this.props
    return (
      <div class="flex flex-col gap-4 p-4">
        <h3 class="h4_20ptBold text-ink" data-testid="tv_buying_rate_changed">
          {getString('buying_rate_changed')}
        </h3>
        <dl class="flex flex-col gap-2">
          {this.rate('new', rate)}
          {post.minPrice > 0 && this.rate('old', post)}
        </dl>
        {newTotal !== undefined && (
          <>
            <DividerDottedLine kind="dashes" />
            <p class="subTitle1_16ptRegular text-ink" data-testid="tv_total_updated_zorvi_amount">
              {getString('total_updated_zorvi_amount')}
              <b class="h3_24ptBold block text-green-dark" data-testid="tv_total_updated_zorvi_amount_value">
                {getFormattedAmountWithRupeeSymbol(newTotal)}
              </b>
            </p>
          </>
        )}
        <PrimaryButton
          id="btn_confirm_order"
          title={getString('confirm_order')}
          isBinding={newTotal !== undefined}
          onTap={this.confirm}
        />
      </div>
    )
  }
}

/** True when he orders at the new rate. */
export const openRateChanges = (props: Props) => openSheet<true>(<RateChangesBottomSheet {...props} />).closed
