/*
 * Draws the form for the amount, commodity and date of an order, and reports its opening and its
 * submission to analytics. The screen keeps no form values of its own: they live in the controller
 * it is given, the fields write to them there, and the button at the bottom follows the
 * controller's `isComplete`. A tap on that button runs `goOn`, which makes sure that the trader's
 * own profile is loaded before it hands over to `onContinue`.
 */
import { getCreateOrderDisplayDateLabel } from '../../backend/orders/order-sides'
import { loadOwnProfile } from '../../backend/own-profile'
import { getCommodityName } from '../../backend/records/commodity-picker-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { Pressable } from '../../ui/buttons/pressable'
import { DividerLine } from '../../ui/cards/divider'
import { DateField } from '../../ui/fields/date-field'
import { readWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import type { CreateOrderController } from './create-order-controller'
import { OrderAmountField } from './order-amount-field'
import { ChangeCommodity, selectCommodity } from './order-commodity'
import { SlipPicture } from './pictures'

interface Props {
  controller: CreateOrderController
  onContinue: () => unknown
}

/** The step in which a trader says how much, what and when. */
export class EnterZorviDetails extends BaseScreen<Props> {
  override onScreenReady() {
    const { commodity } = this.props.controller.getDetails()
    sendGlobalEvent('app_orders_zorvi_details_screen', 'PAGE_LOAD', { commodity })
  }

  private readonly goOn = async () => {
    const { controller, onContinue } = this.props
    // Goes out before the profile is read, so a tap counts even when that read fails and the
    // trader stays here. A second tap sends it again.
    sendGlobalEvent('app_orders_zorvi_details_submit', 'CLICK', controller.getDetails())
    // The last step shows, and sends, who he is and where.
    if (!UserProfileSingleton.userData.peek()) {
      const profile = await readWithLoader(loadOwnProfile())
      // A failed read ends the step with a message and without `onContinue`. Nothing is remembered
      // of the failure, so the next tap reads the profile anew.
      if (profile.status !== 'done') return tellFailure(profile)
    }
    onContinue()
  }

  override getToolBar() {
    return <ToolBar title={getString('zorviDetails')} onBack={this.performBack} />
  }

  private commoditySection() {
    const { controller } = this.props
    // Read with `value`, not `peek()`, so that the section is drawn again once `selectCommodity`
    // has put a choice into the controller.
    const commodity = controller.commodity.value
    return (
      <Pressable
        id="select_commodity"
        onTap={() => selectCommodity(controller, 'new_order')}
        class="flex w-full flex-col gap-3 p-4 text-left"
      >
        <span class="flex w-full items-center justify-between gap-4">
          <span class="subTitle1_16ptMedium text-ink">{getString('commodity')}</span>
          <ChangeCommodity isChosen={commodity !== undefined} />
        </span>
        {commodity && (
          <span class="flex items-center gap-4">
            <CommodityPicture imageUrl={commodity.imageUrl} isCircular size={64} />
            <span class="subTitle1_16ptMedium min-w-0 wrap-anywhere text-ink">{getCommodityName(commodity)}</span>
          </span>
        )}
      </Pressable>
    )
  }

  /**
   * The amount takes the focus only while it is still empty: with 500 already typed, coming back
   * to this step doesn't put the cursor there. `peek()` keeps each typed digit from redrawing the
   * whole form on account of this check.
   */
  override getBody() {
    const { controller } = this.props
    return (
      <>
        <div class="flex items-center gap-4 px-4 pt-4">
          <SlipPicture />
          <p class="subTitle1_16ptRegular text-ink-soft">{getString('pleaseFillZorviInfo')}</p>
        </div>
        <div class="p-4 pt-6">
          <OrderAmountField controller={controller} autoFocus={controller.totalAmount.peek() === ''} />
        </div>
        <DividerLine thickness={8} />
        {this.commoditySection()}
        <DividerLine thickness={8} />
        <div class="p-4 pt-6">
          <DateField
            id="date"
            date={controller.date}
            labelText={getString(getCreateOrderDisplayDateLabel(controller.creatorRole))}
          />
        </div>
      </>
    )
  }

  override getBottomBar() {
    return <ContinueButton isEnabled={this.props.controller.isComplete.value} onTap={this.goOn} />
  }
}
