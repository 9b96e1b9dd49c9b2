import type { Order } from '../backend/orders/order'
import { getCounterPartyUser } from '../backend/orders/order-sides'
import { openedCheckouts } from '../backend/payments/opened-checkouts'
import type { FavouriteCommodities } from '../backend/payments/order-config'
import type { UserAgentModel } from '../backend/records/user-agent-model'
import { isInForeground } from '../core/foreground'
import type { KeptContent, KeptState } from '../core/forms/kept-forms'
import { showToast } from '../core/messages'
import { currentSession } from '../core/session'
import { tellPlainFailure } from '../texts/failure-reason'
import { getString } from '../texts/localization'
import { codeFetcher } from './fetch-code'
import { openScreen } from './open-screen'
import { pageStack } from './page-stack'

/** The tab of the home screen that lists all payments. */
export const loadPaymentTab = () => import('../features/payments/payments-tab').then(({ PaymentsTab }) => PaymentsTab)

export interface PaymentDetailsProps {
  paymentId: string
  /** The opener's name in the events. */
  sourcePage?: string | undefined
}

export const loadPaymentDetails = () =>
  import('../features/payments/payment-details-screen').then(({ PaymentDetailsScreen }) => PaymentDetailsScreen)

/** Shows one payment, by the id that requests carry, which isn't the one that he reads on it. */
export const goToPayment = (paymentId: string, { sourcePage }: Pick<PaymentDetailsProps, 'sourcePage'> = {}) =>
  void openScreen<void, PaymentDetailsProps>(
    loadPaymentDetails,
    { paymentId, sourcePage },
    { link: ['payment_details', paymentId] },
  )

export interface UnpaidOrdersProps {
  source: PaymentSource
  /** Narrows the list to one counterparty, until the trader widens it. */
  counterparty?: UserAgentModel | undefined
  /** The opener's name in the events. */
  sourcePage?: string | undefined
}

/** Lets the trader pick the order for which he pays, and pay for it; true once the payment has come to its end. */
export const selectOrderForPayment = (props: UnpaidOrdersProps) =>
  openScreen<true, UnpaidOrdersProps>(
    () => import('../features/unpaid-orders/unpaid-orders-screen').then(({ UnpaidOrdersScreen }) => UnpaidOrdersScreen),
    props,
  ).closed

export interface NewOrderPaymentProps {
  /** The commodities that are offered without a search. */
  favourites: readonly FavouriteCommodities[]
  counterparty?: UserAgentModel | undefined
  /** There are unpaid orders, and he pays for another. */
  isFromUnpaidOrders?: boolean | undefined
  /** The opener's name in the events. */
  sourcePage?: string | undefined
  /** What he had filled in when the phone threw the page away. */
  kept?: KeptNewOrder | undefined
}

/**
 * An order that is still being described, as it lies on the phone: by this it opens again, and all else is the form's
 * own. Whatever you add is optional, since earlier versions haven't kept it.
 */
export interface KeptNewOrder extends KeptState, KeptContent {
  opener: Pick<NewOrderPaymentProps, 'favourites' | 'isFromUnpaidOrders' | 'sourcePage'>
  party?: UserAgentModel | undefined
}

export const loadNewOrderPayment = () =>
  import('../features/unpaid-orders/new-order-payment-screen').then((file) => file.NewOrderPaymentScreen)

/** Lets the trader describe the order for which he pays, and pay for it; true once the payment has come to its end. */
export const payForNewOrderIntent = (props: NewOrderPaymentProps) =>
  openScreen<true, NewOrderPaymentProps>(loadNewOrderPayment, props).closed

/** Where a trader was when he began a payment; the back end keeps it with the payment. */
export type PaymentSource =
  | 'order_detail'
  | 'order_list'
  | 'my_agents'
  | 'payments'
  | 'Home'
  | 'Payment'
  | 'new_payment'
  | 'unsettled_order_list_redirection'

export interface MakePaymentProps {
  source: PaymentSource
  order: Order
  /** Whole rupees, where he has said already how much. Otherwise it is all that is due. */
  amountToPay?: number | undefined
  /** The opener's name in the events. */
  sourcePage?: string | undefined
  /** What he had written down when the phone threw the page away. */
  kept?: KeptPayment | undefined
}

/**
 * A payment that isn't recorded yet, as it lies on the phone: by this it opens again, and all else is the form's own.
 * Whatever you add is optional, since earlier versions haven't kept it.
 */
export interface KeptPayment extends KeptState, KeptContent {
  source: PaymentSource
  order: Order
}

const fetchStart = codeFetcher(() => import('../features/make-payment/start-payment'))

/** Lets the trader pay for an order as it stands now. It ends as `makePaymentIntent` does. */
export const payForOrder = async (props: MakePaymentProps) => (await fetchStart())?.payForOrder(props)

export type NewOrderStart = Omit<NewOrderPaymentProps, 'favourites'>

/** Lets the trader describe the order for which he pays; true once he has paid. */
export const payForNewOrder = async (props: NewOrderStart) => (await fetchStart())?.payForNewOrder(props)

export interface PaymentStart extends Pick<UnpaidOrdersProps, 'source' | 'counterparty' | 'sourcePage'> {
  /** Takes the place of `sourcePage` in the event of the tap, for an opener that the next page doesn't name. */
  tapPage?: string
  /** The opener's other name in that event. */
  screen: string
  /** Takes the place of `screen` where no order is unpaid, for openers that the events know by two names. */
  newOrderScreen?: string
}

/** A payment without an order: the trader picks an open one, or describes one where none is; true once he has paid. */
export const startPayment = async (props: PaymentStart) => (await fetchStart())?.startPayment(props)

/** All steps of a payment lie above the page of this name. */
export const paymentPage = 'SelectPaymentScreen'

/** The name of each further step of an online payment: they lead nowhere once that has turned out to be made. */
export const onlineStep = 'OnlinePaymentStep'

export const loadPaymentType = () =>
  import('../features/make-payment/payment-type-screen').then(({ PaymentTypeScreen }) => PaymentTypeScreen)

/**
 * He has paid or recorded it, or has gone back from where that ends the payment, maybe after it was made: the order may
 * stand differently then.
 */
export type PaymentEnd = 'paid' | 'unsure' | 'left'

async function openPayment(props: MakePaymentProps) {
  // Without his id the money would go to nobody, or to an account of the trader's own.
  if (!getCounterPartyUser(props.order)?.userId) return tellPlainFailure()
  return openScreen<PaymentEnd | false, MakePaymentProps>(loadPaymentType, props, { name: paymentPage }).closed
}

/** He has described the order on his way to its payment. */
const newOrderSources: readonly PaymentSource[] = ['new_payment', 'unsettled_order_list_redirection']

/**
 * Lets a buyer pay for an order, and both sides record what was paid. False when he has gone back to where he began it,
 * nothing when it was closed from outside.
 */
export async function makePaymentIntent(props: MakePaymentProps) {
  const session = currentSession()
  const end = await openPayment(props)
  // Unpaid, a new order is there all the same: he reads it, or he describes it again.
  const isLeft = end !== 'paid' && !session.isOver
  if (isLeft && newOrderSources.includes(props.source)) showToast(getString('OrderAdded'))
  return end
}

/** Whether a payment's page is open: it says itself what has become of the payment. */
export const isAtPayment = () => pageStack.pages.peek().some(({ options }) => options.name === paymentPage)

/**
 * Settles, and tells the trader, what became of checkouts of which he hasn't read the end. Call it also when he comes
 * back to the app: while he is in another one, nothing happens.
 */
export async function settleCheckoutsLeft() {
  if (!isInForeground.peek() || isAtPayment() || openedCheckouts.all().length === 0) return
  const { settleLeft } = await import('../features/make-payment/checkouts-left')
  await settleLeft()
}
