import { CircleAlert, CircleCheck } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import type { CreatedOrder } from '../../backend/orders/order-post-model'
import { getCreateOrderDisplayDateLabel } from '../../backend/orders/order-sides'
import { getCommodityName } from '../../backend/records/commodity-picker-model'
import { getDisplayAddressNew } from '../../backend/records/district'
import { getCommoditiesNames, getRatings } from '../../backend/records/user-agent-model'
import { AppPreferences, getPartyRole } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { addPhotoPickerIntent } from '../../navigation/order-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { hideSoftKeyboard } from '../../platform/clipboard'
import { getString } from '../../texts/localization'
import { BaseState } from '../../ui/base-state'
import { ButtonPrimaryGrid } from '../../ui/button'
import { CustomInkWell } from '../../ui/custom-ink-well'
import { DividerDottedLine, DividerLine } from '../../ui/divider'
import { withLoader } from '../../ui/loader'
import { AddImageSlider } from '../../ui/photos/add-image-slider'
import { RatedPhoto } from '../../ui/rating'
import { ToolBar } from '../../ui/tool-bar'
import { UserDetailCard } from '../../ui/user-detail-card'
import type { CreateOrderBloc } from './create-order-bloc'
import { getFailureText } from './failure-text'
import { OrderAmountField } from './order-amount-field'
import { ChangeCommodity, CommodityPicture, selectCommodity } from './order-commodity'

interface Props {
  bloc: CreateOrderBloc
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

/** Where the order stands after an attempt that has left something open. */
const StateNotice = ({ isCreated }: { isCreated: boolean }) => {
  const Icon = isCreated ? CircleCheck : CircleAlert
  return (
    <p
      role="alert"
      data-testid="order_state"
      class={`body2_14ptMedium flex items-center gap-3 px-4 py-3 text-ink ${isCreated ? 'bg-green-soft' : 'bg-amber-soft'}`}
    >
      <Icon size={24} strokeWidth={1.5} class={`shrink-0 ${isCreated ? 'text-green-dark' : 'text-amber-dark'}`} />
      {getString(isCreated ? 'orderSavedWithoutFiles' : 'orderMayBeSaved')}
    </p>
  )
}

/** The last step: the whole order once more, and the one tap that records it. */
export class ConfirmOrderDetail extends BaseState<Props> {
  override onScreenReady() {
    sendGlobalEvent('app_orders_confirm_screen', 'PAGE_LOAD', { truck_booking: 'no' })
  }

  override onBackPressed() {
    if (this.props.bloc.state.peek() === 'new') super.onBackPressed()
    else this.props.onLeave()
  }

  private readonly selectPhoto = async () => {
    const { images } = this.props.bloc
    sendGlobalEvent('app_orders_zorvi_photo_edit', 'CLICK', { count: String(images.peek().length) })
    const chosen = await addPhotoPickerIntent({
      screen: 'edit_order',
      images,
      maximum: AppPreferences.maxImagesAllowed,
    })
    if (chosen) images.value = chosen
  }

  private sendSubmitEvents() {
    const { bloc } = this.props
    const { source, destination } = bloc.places.peek()
    const { postId } = bloc.opener
    sendGlobalEvent('app_orders_confirm_submit', 'CLICK', {
      from_location: source,
      to_location: destination,
      ...bloc.getDetails(),
      truck_booking: 'no',
      ...(postId !== undefined && { post_id: postId }),
    })
  }

  private readonly confirm = async () => {
    const { bloc, onCreated } = this.props
    void hideSoftKeyboard()
    if (bloc.state.peek() === 'new') this.sendSubmitEvents()
    const outcome = await withLoader(bloc.createOrder())
    if (outcome?.status === 'done') onCreated(outcome.value)
    else if (outcome && outcome.status !== 'ended')
      showToast(getFailureText(outcome, bloc.state.peek()), { showAsSnackBar: false })
  }

  override getToolBar() {
    const state = this.props.bloc.state.value
    return (
      <>
        <ToolBar title={getString('confirmOrderDetails')} onBack={this.performBack} />
        {state !== 'new' && <StateNotice isCreated={state === 'created'} />}
      </>
    )
  }

  private counterpartyCard() {
    const { userAgentModel, creatorRole } = this.props.bloc
    const party = userAgentModel.value
    return (
      party && (
        <UserDetailCard
          name={party.firstName}
          location={party.district ? getDisplayAddressNew(party.district) : ''}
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

  private commodityBlock(isOpen: boolean) {
    const { bloc } = this.props
    const commodity = bloc.commodity.value
    return (
      <div class="flex items-center justify-between gap-4 px-4 py-3">
        <div class="min-w-0">
          <p class="body2_14ptRegular text-ink-soft">{getString('commodity')}</p>
          <p class="subTitle1_16ptMedium mt-1 mb-3 wrap-anywhere text-ink">
            {commodity && getCommodityName(commodity)}
          </p>
          {isOpen && (
            <CustomInkWell id="select_commodity" onTap={() => selectCommodity(bloc, 'edit_order')}>
              <ChangeCommodity />
            </CustomInkWell>
          )}
        </div>
        {commodity && <CommodityPicture commodity={commodity} size={64} />}
      </div>
    )
  }

  override getBuildWidget() {
    const { bloc } = this.props
    const isOpen = bloc.state.value === 'new'
    const { source, destination } = bloc.places.value
    return (
      <>
        {this.counterpartyCard()}
        <div class="px-4 pt-2 pb-4">
          <OrderAmountField bloc={bloc} />
        </div>
        <AddImageSlider images={bloc.images.value} onEditClick={isOpen ? this.selectPhoto : undefined} />
        <DividerLine thickness={8} class="mt-2 text-ground" />
        {this.commodityBlock(isOpen)}
        <div class="px-4">
          <DividerDottedLine />
        </div>
        <dl class="flex flex-col gap-4 p-4">
          <Row label={getString(getCreateOrderDisplayDateLabel(bloc.creatorRole))}>{bloc.getDetails().date}</Row>
          <Row label={getString('sourceLocation')}>{source}</Row>
          <Row label={getString('destinationLocation')}>{destination}</Row>
        </dl>
      </>
    )
  }

  override getBottomNavigationBar() {
    const { state, isComplete } = this.props.bloc
    const isNew = state.value === 'new'
    return (
      <ButtonPrimaryGrid
        id="btnConfirm"
        title={getString(isNew ? 'confirm_order' : 'try_again').toUpperCase()}
        isEnabled={isComplete.value}
        onTap={this.confirm}
      />
    )
  }
}
