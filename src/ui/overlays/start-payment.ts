import { isBalancePending } from '../../backend/orders/order'
import { addNewPaymentEvent } from '../../backend/payments/payment-events'
import { getOrderConfig } from '../../backend/payments/payment-graph-repo'
import { hasOpenOrders, readBeforePayment } from '../../backend/payments/payment-start'
import { showToast } from '../../core/messages'
import {
  type MakePaymentProps,
  makePaymentIntent,
  type NewOrderPaymentProps,
  type OpenOrdersProps,
  payForNewOrderIntent,
  selectOrderForPayment,
} from '../../navigation/payment-intents'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { readWithLoader } from './loader'

/** With what a new payment starts. Where that doesn't come, the trader reads why. */
async function fetchOrderConfig() {
  const outcome = await readWithLoader(getOrderConfig())
  if (outcome.status === 'done') return outcome.value
  tellFailure(outcome, 'checkAndTryInternetConnectivity')
  return undefined
}

/** Lets the trader pay for an order as it stands now; true once he has paid. */
export async function payForOrder({ order, ...opener }: MakePaymentProps) {
  const outcome = await readWithLoader(readBeforePayment(order))
  if (outcome.status !== 'done') return tellFailure(outcome, 'checkAndTryInternetConnectivity')
  if (isBalancePending(outcome.value)) return makePaymentIntent({ ...opener, order: outcome.value })
  return showToast(getString('103_MP_CA_no_pending_payment'))
}

/** Lets the trader describe the order for which he pays; true once he has. */
export async function payForNewOrder(given: Omit<NewOrderPaymentProps, 'favourites'>) {
  const config = await fetchOrderConfig()
  return config && payForNewOrderIntent({ favourites: config.favouriteCommodities, ...given })
}

interface Start extends Pick<OpenOrdersProps, 'source' | 'counterparty'> {
  /** The opener's names in the events. */
  sourcePage: string
  screen: string
  /** The other name that some have for the screen where no order is open. */
  newOrderScreen?: string
}

/** A payment without an order: the trader picks an open one, or describes one where none is; true once he has paid. */
export async function startPayment({ source, counterparty, sourcePage, screen, newOrderScreen = screen }: Start) {
  const config = await fetchOrderConfig()
  if (!config) return undefined
  const isForOpenOrder = hasOpenOrders(config)
  if (isForOpenOrder) addNewPaymentEvent(sourcePage, 'unsettled_order_list', screen)
  else addNewPaymentEvent(sourcePage, 'pay_for_new_order', newOrderScreen)
  return isForOpenOrder
    ? selectOrderForPayment({ source, counterparty, sourcePage })
    : payForNewOrderIntent({ favourites: config.favouriteCommodities, sourcePage })
}
