import { getCreateOrderDisplayDateLabel } from '../../backend/orders/order-sides'
import { loadOwnProfile } from '../../backend/own-profile'
import { getCommodityName } from '../../backend/records/commodity-picker-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { showToast } from '../../core/messages'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BaseState } from '../../ui/base-state'
import { ButtonPrimaryGrid } from '../../ui/button'
import { CustomInkWell } from '../../ui/custom-ink-well'
import { DateField } from '../../ui/date-field'
import { DividerLine } from '../../ui/divider'
import { withLoader } from '../../ui/loader'
import { ToolBar } from '../../ui/tool-bar'
import type { CreateOrderBloc } from './create-order-bloc'
import { getFailureText } from './failure-text'
import { OrderAmountField } from './order-amount-field'
import { ChangeCommodity, CommodityPicture, selectCommodity } from './order-commodity'
import { SlipPicture } from './pictures'

interface Props {
  bloc: CreateOrderBloc
  onContinue: () => unknown
}

/** The step in which a trader says how much, what and when. */
export class EnterZorviDetails extends BaseState<Props> {
  override onScreenReady() {
    const { commodity } = this.props.bloc.getDetails()
    sendGlobalEvent('app_orders_zorvi_details_screen', 'PAGE_LOAD', { commodity })
  }

  private readonly goOn = async () => {
    const { bloc, onContinue } = this.props
    sendGlobalEvent('app_orders_zorvi_details_submit', 'CLICK', bloc.getDetails())
    // The last step shows, and sends, who he is and where.
    if (!UserProfileSingleton.userData.peek()) {
      const profile = await withLoader(loadOwnProfile())
      if (profile.status === 'ended') return
      if (profile.status !== 'done') return showToast(getFailureText(profile), { showAsSnackBar: false })
    }
    onContinue()
  }

  override getToolBar() {
    return <ToolBar title={getString('zorviDetails')} onBack={this.performBack} />
  }

  private commodityBlock() {
    const { bloc } = this.props
    const commodity = bloc.commodity.value
    return (
      <CustomInkWell
        id="select_commodity"
        onTap={() => selectCommodity(bloc, 'new_order')}
        class="flex w-full flex-col gap-3 p-4 text-left"
      >
        <span class="flex w-full items-center justify-between gap-4">
          <span class="subTitle1_16ptMedium text-ink">{getString('commodity')}</span>
          <ChangeCommodity isChosen={commodity !== undefined} />
        </span>
        {commodity && (
          <span class="flex items-center gap-4">
            <CommodityPicture commodity={commodity} size={64} />
            <span class="subTitle1_16ptMedium min-w-0 wrap-anywhere text-ink">{getCommodityName(commodity)}</span>
          </span>
        )}
      </CustomInkWell>
    )
  }

  override getBuildWidget() {
    const { bloc } = this.props
    return (
      <>
        <div class="flex items-center gap-4 px-4 pt-4">
          <SlipPicture />
          <p class="subTitle1_16ptRegular text-ink-soft">{getString('pleaseFillZorviInfo')}</p>
        </div>
        <div class="p-4 pt-6">
          <OrderAmountField bloc={bloc} autoFocus={bloc.totalAmount.peek() === ''} />
        </div>
        <DividerLine thickness={8} />
        {this.commodityBlock()}
        <DividerLine thickness={8} />
        <div class="p-4 pt-6">
          <DateField
            id="date"
            date={bloc.date}
            labelText={getString(getCreateOrderDisplayDateLabel(bloc.creatorRole))}
          />
        </div>
      </>
    )
  }

  override getBottomNavigationBar() {
    return (
      <ButtonPrimaryGrid
        id="btnContinue"
        title={getString('continue').toUpperCase()}
        isEnabled={this.props.bloc.isComplete.value}
        onTap={this.goOn}
      />
    )
  }
}
