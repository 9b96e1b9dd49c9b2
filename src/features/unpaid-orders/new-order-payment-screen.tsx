import { Info } from 'lucide-preact'
import { type ComponentChildren, createRef } from 'preact'
import { getOrderCommodityName, type Order } from '../../backend/orders/order'
import { convertDate, ddMMMyyyy } from '../../core/dates'
import { currentSession } from '../../core/session'
import { partyDetailsIntent } from '../../navigation/party-intents'
import { makePaymentIntent, type NewOrderPaymentProps } from '../../navigation/payment-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { tellRefusal } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { CreationStrip } from '../../ui/cards/creation-strip'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { beginForm } from '../../ui/pages/begin-form'
import { leaveForm } from '../../ui/pages/leave-form'
import { ToolBar } from '../../ui/pages/tool-bar'
import { checkArrival } from '../../ui/photos/add-file'
import { FormStep, scrollTo, shake } from './form-step'
import { MissedStep } from './missed-step'
import { MoreDetails } from './more-details'
import { type AmountName, NewOrderPaymentController, type StepName, stepNames } from './new-order-payment-controller'
import { OrderAmount } from './order-amount'
import { OrderCommodity } from './order-commodity'
import { OrderParty } from './order-party'
import { OrderPhotos } from './order-photos'
import { getWording } from './payment-wording'

const notices = { failed: 'orderNotSaved', unsure: 'orderMayBeSaved', created: 'orderSavedNotPaid' } as const

/** A trader describes the order for which he pays, step by step, and goes on to the payment. */
export class NewOrderPaymentScreen extends BaseScreen<NewOrderPaymentProps> {
  private readonly controller = beginForm(this, () => new NewOrderPaymentController(this.props), 'OrderAdded')
  private readonly places = {
    party: createRef<HTMLElement>(),
    total: createRef<HTMLElement>(),
    amountNow: createRef<HTMLElement>(),
    commodity: createRef<HTMLElement>(),
    photos: createRef<HTMLElement>(),
  }

  override componentDidMount() {
    super.componentDidMount()
    this.untilGone(this.controller.follow())
    void this.controller.load()
  }

  override onScreenReady() {
    sendGlobalEvent('app_add_payment_screen', 'PAGE_LOAD', {
      type: 'new',
      role: this.controller.role,
      source_page: this.props.sourcePage ?? null,
      landing_page: 'pay_for_new_order',
    })
  }

  private readonly goOn = async () => {
    const { controller } = this
    if (!checkArrival(controller.photos)) return scrollTo(this.places.photos)
    sendGlobalEvent('app_add_payment_submit', 'CLICK')
    void hideSoftKeyboard()
    const outcome = await changeWithLoader(controller.createOrder())
    if (outcome?.status === 'done') return this.pay(outcome.value)
    tellRefusal(outcome)
  }

  /**
   * Whichever way he leaves the payment, the form is over. Where he has gone back, the order waits for him at its
   * counterparty.
   */
  private async pay(order: Order) {
    const { date, getRupees, counterparty } = this.controller
    sendGlobalEvent('app_orders_confirm_submit', 'CLICK', {
      amount: order.totalAmount,
      order_id: order.orderId,
      commodity: getOrderCommodityName(order),
      date: convertDate(date.peek(), ddMMMyyyy),
      source: 'payments',
    })
    const session = currentSession()
    const end = await makePaymentIntent({
      source: this.props.isFromUnpaidOrders ? 'unsettled_order_list_redirection' : 'new_payment',
      order,
      amountToPay: getRupees('amountNow'),
      sourcePage: 'pay_for_new_order',
    })
    if (end === 'paid') return this.context?.close(true)
    if (session.isOver) return
    // What may be paid already is looked up, and not offered for payment again.
    this.context?.close(end === 'unsure' || undefined)
    const isBack = end === 'left' || end === false
    const isAmongUnpaid = this.props.isFromUnpaidOrders && !this.props.kept
    if (isBack && !isAmongUnpaid) partyDetailsIntent({ partyId: counterparty.peek()!.userId, startsPayment: true })
  }

  override onBackPressed() {
    return leaveForm(this.context!, this.controller)
  }

  override onForeground() {
    this.controller.renewDay()
  }

  private readonly startWithAmounts = () => {
    scrollTo(this.places.party)
    this.places.total.current?.querySelector('input')?.focus({ preventScroll: true })
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  override getToolBar() {
    return (
      <>
        <ToolBar
          title={this.props.isFromUnpaidOrders ? getWording('newPayment') : getString('addNewPayment')}
          onBack={this.performBack}
        />
        <CreationStrip notice={this.controller.notice.value} texts={notices} id="order_state" />
        <MissedStep places={this.places} isFilled={this.controller.isFilled.value} />
      </>
    )
  }

  private step(name: StepName, title: string, children: ComponentChildren) {
    const { isFilled, nextStep } = this.controller
    const next = nextStep.value
    const index = stepNames.indexOf(name)
    return (
      <FormStep
        place={this.places[name]}
        number={index + 1}
        title={title}
        look={isFilled.value[name] ? 'filled' : name === next ? 'active' : 'waiting'}
        isPassed={!next || index < stepNames.indexOf(next)}
        isLast={name === 'photos'}
      >
        {children}
      </FormStep>
    )
  }

  private amountStep(name: AmountName, title: string) {
    const place = this.places[name]
    return this.step(
      name,
      title,
      <OrderAmount
        name={name}
        controller={this.controller}
        onEmptied={() => shake(place)}
        onFilled={() => scrollTo(place)}
      />,
    )
  }

  override getBody() {
    const { controller, places } = this
    const isNew = controller.state.value === 'new'
    return (
      <fieldset disabled={!isNew} class="isolate min-w-0 pb-18 disabled:opacity-60">
        {isNew && (
          <p class="body2_14ptRegular flex items-center gap-3 bg-blue-dark px-4 py-3 text-white">
            <Info size={24} strokeWidth={1.5} class="shrink-0" />
            {getWording(this.props.isFromUnpaidOrders ? 'detailsForNewPayment' : 'nothingUnpaid')}
          </p>
        )}
        {this.step(
          'party',
          getWording('partyDetails'),
          <OrderParty controller={controller} onChosen={this.startWithAmounts} />,
        )}
        {this.amountStep('total', getString('orderItemAmountLabel'))}
        {this.amountStep('amountNow', getWording('amountNow'))}
        {this.step(
          'commodity',
          getString('selectCommodity'),
          <OrderCommodity controller={controller} onChosen={() => scrollTo(places.commodity)} />,
        )}
        {this.step('photos', getString('upload_zorvi_optional'), <OrderPhotos controller={controller} />)}
        <MoreDetails controller={controller} />
      </fieldset>
    )
  }

  override getBottomBar() {
    const { state, isComplete } = this.controller
    return (
      <BottomButton
        isBinding
        id="btn_confirm"
        title={getString(state.value === 'new' ? 'continue' : 'try_again')}
        isEnabled={isComplete.value}
        onTap={this.goOn}
      />
    )
  }
}
