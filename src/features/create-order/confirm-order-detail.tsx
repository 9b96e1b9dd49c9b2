import type { ComponentChildren } from 'preact'
import type { CreatedOrder } from '../../backend/orders/order-post-model'
import { getCreateOrderDisplayDateLabel } from '../../backend/orders/order-sides'
import { getCommodityName } from '../../backend/records/commodity-picker-model'
import { getDisplayAddress } from '../../backend/records/district'
import { getCommoditiesNames, getRatings } from '../../backend/records/user-agent-model'
import { AppPreferences, getPartyRole } from '../../core/app-preferences'
import { addPhotoPickerIntent } from '../../navigation/order-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { tellRefusal } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { CreationStrip } from '../../ui/cards/creation-strip'
import { DividerDottedLine, DividerLine } from '../../ui/cards/divider'
import { RatedPhoto } from '../../ui/cards/rating'
import { UserDetailCard } from '../../ui/cards/user-detail-card'
import { SelectUntilTyped } from '../../ui/fields/select-until-typed'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { AddImageSlider } from '../../ui/photos/add-image-slider'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import type { CreateOrderController } from './create-order-controller'
import { OrderAmountField } from './order-amount-field'
import { ChangeCommodity, selectCommodity } from './order-commodity'

interface Props {
  controller: CreateOrderController
  onCreated: (order: CreatedOrder) => unknown
  /** The trader goes back although the order exists, or may exist. */
  onLeave: () => unknown
}

const Row = ({ label, children }: { label: string; children: ComponentChildren }) => (
  <div class="flex items-center justify-between gap-4">
    <dt class="body2_14ptRegular shrink-0 text-ink-soft">{label}</dt>
    <dd class="body2_14ptMedium min-w-0 text-right wrap-anywhere text-ink">{children}</dd>
  </div>
)

const notices = { failed: 'orderNotSaved', unsure: 'orderMayBeSaved', created: 'orderSavedWithoutFiles' } as const

/** The last step: the whole order once more, and the one tap that records it. */
export class ConfirmOrderDetail extends BaseScreen<Props> {
  override onScreenReady() {
    this.untilGone(this.props.controller.watchEqual())
    sendGlobalEvent('app_orders_confirm_screen', 'PAGE_LOAD', { truck_booking: 'no' })
  }

  override onBackPressed() {
    if (this.props.controller.state.peek() === 'new') super.onBackPressed()
    else this.props.onLeave()
  }

  private readonly selectPhoto = async () => {
    const { images } = this.props.controller
    sendGlobalEvent('app_orders_zorvi_photo_edit', 'CLICK', { count: String(images.peek().length) })
    const chosen = await addPhotoPickerIntent({
      screen: 'edit_order',
      images,
      maximum: AppPreferences.maxImagesAllowed,
    })
    if (chosen) images.value = chosen
  }

  private sendSubmitEvents() {
    const { controller } = this.props
    const { source, destination } = controller.places.peek()
    const { postId } = controller.opener
    sendGlobalEvent('app_orders_confirm_submit', 'CLICK', {
      from_location: source,
      to_location: destination,
      ...controller.getDetails(),
      truck_booking: 'no',
      ...(postId !== undefined && { post_id: postId }),
    })
  }

  private readonly confirm = async () => {
    const { controller, onCreated } = this.props
    void hideSoftKeyboard()
    if (controller.state.peek() === 'new') this.sendSubmitEvents()
    const outcome = await changeWithLoader(controller.createOrder())
    if (outcome?.status === 'done') onCreated(outcome.value)
    else tellRefusal(outcome)
  }

  override getToolBar() {
    return (
      <>
        <ToolBar title={getString('confirmOrderDetails')} onBack={this.performBack} />
        <CreationStrip notice={this.props.controller.notice.value} texts={notices} id="order_state" />
      </>
    )
  }

  private counterpartyCard() {
    const { userAgentModel, creatorRole } = this.props.controller
    const party = userAgentModel.value
    return (
      party && (
        <UserDetailCard
          name={party.firstName}
          location={party.district ? getDisplayAddress(party.district) : ''}
          businessName={party.businessName}
          commodities={getCommoditiesNames(party)}
          photo={
            <RatedPhoto
              imageUrl={party.profileImage}
              rating={getRatings(party, creatorRole)}
              role={getPartyRole(creatorRole)}
            />
          }
        />
      )
    )
  }

  private commoditySection(canChange: boolean) {
    const { controller } = this.props
    const commodity = controller.commodity.value
    return (
      <div class="flex items-center justify-between gap-4 px-4 py-3">
        <div class="min-w-0">
          <p class="body2_14ptRegular text-ink-soft">{getString('commodity')}</p>
          <p class="subTitle1_16ptMedium mt-1 mb-3 wrap-anywhere text-ink">
            {commodity && getCommodityName(commodity)}
          </p>
          {canChange && (
            <Pressable id="select_commodity" onTap={() => selectCommodity(controller, 'edit_order')}>
              <ChangeCommodity />
            </Pressable>
          )}
        </div>
        {commodity && <CommodityPicture imageUrl={commodity.imageUrl} isCircular size={64} />}
      </div>
    )
  }

  override getBody() {
    const { controller } = this.props
    const canChange = controller.state.value === 'new'
    const { source, destination } = controller.places.value
    return (
      <>
        {this.counterpartyCard()}
        <div class="px-4 pt-2 pb-4">
          <SelectUntilTyped controller={controller.totalAmount}>
            <OrderAmountField controller={controller} />
          </SelectUntilTyped>
        </div>
        <AddImageSlider images={controller.images.value} onEditClick={canChange ? this.selectPhoto : undefined} />
        <DividerLine thickness={8} class="mt-2 text-ground" />
        {this.commoditySection(canChange)}
        <div class="px-4">
          <DividerDottedLine />
        </div>
        <dl class="flex flex-col gap-4 p-4">
          <Row label={getString(getCreateOrderDisplayDateLabel(controller.creatorRole))}>
            {controller.getDetails().date}
          </Row>
          <Row label={getString('sourceLocation')}>{source}</Row>
          <Row label={getString('destinationLocation')}>{destination}</Row>
        </dl>
      </>
    )
  }

  override getBottomBar() {
    const { state, isComplete } = this.props.controller
    const isNew = state.value === 'new'
    return (
      <BottomButton
        id="btnConfirm"
        title={getString(isNew ? 'confirm_order' : 'try_again')}
        isEnabled={isComplete.value}
        isBinding
        onTap={this.confirm}
      />
    )
  }
}
