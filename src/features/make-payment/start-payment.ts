/*
 * Decides on which page a payment begins, after asking the back end under a loader. For a known
 * order it is read again, and only a pending balance opens the payment. Otherwise the order config
 * is fetched first, and `startPayment` chooses by it between the unpaid orders and a payment for a
 * new one. When a read fails, the trader gets a message and no page opens.
 */
import { isBalancePending, isBalanceUnknown } from '../../backend/orders/order'
import { addNewPaymentEvent } from '../../backend/payments/payment-events'
import { getOrderConfig } from '../../backend/payments/payment-graph-repo'
import { hasUnpaidOrders, readBeforePayment } from '../../backend/payments/payment-start'
import { changesInSight } from '../../core/loading/changes'
import { showToast } from '../../core/messages'
import {
  type MakePaymentProps,
  makePaymentIntent,
  type NewOrderStart,
  type PaymentStart,
  payForNewOrderIntent,
  selectOrderForPayment,
} from '../../navigation/payment-intents'
import { tellFailure, tellPlainFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { readWithLoader } from '../../ui/overlays/loader'

/** With what a new payment starts. Where that doesn't come, the trader reads why. */
async function fetchOrderConfig() {
  const outcome = await readWithLoader(getOrderConfig())
  if (outcome.status === 'done') return outcome.value
  // The failure is told here, so callers take undefined as a sign to stop without a word of their
  // own.
  tellFailure(outcome, 'checkAndTryInternetConnectivity')
  return undefined
}

/**
 * `opener` is all that was given except the order, so the payment opens with the order as just
 * read and not with the one from the caller's page.
 */
export async function payForOrder({ order, ...opener }: MakePaymentProps) {
  const outcome = await readWithLoader(readBeforePayment(order))
  if (outcome.status !== 'done') return tellFailure(outcome, 'checkAndTryInternetConnectivity')
  if (isBalancePending(outcome.value)) return makePaymentIntent({ ...opener, order: outcome.value })
  // Must be asked before the last line: a balance nobody knows would otherwise be told as nothing
  // left to pay.
  if (isBalanceUnknown(outcome.value)) {
    // What he has in sight is older than his last change, and is asked for again.
    changesInSight.value++
    return tellPlainFailure()
  }
  return showToast(getString('103_MP_CA_no_pending_payment'))
}

export async function payForNewOrder(given: NewOrderStart) {
  const config = await fetchOrderConfig()
  // `given` is spread last, so favourites named by the caller win over those of the config.
  return config && payForNewOrderIntent({ favourites: config.favouriteCommodities, ...given })
}

/**
 * A missing `tapPage` is told as `sourcePage`, a missing `newOrderScreen` as `screen`. Defaults
 * can only use names to their left, so the order here matters.
 */
export async function startPayment({
  source,
  counterparty,
  sourcePage,
  tapPage = sourcePage,
  screen,
  newOrderScreen = screen,
}: PaymentStart) {
  const config = await fetchOrderConfig()
  if (!config) return undefined
  // Asked once, so the event and the page opened can't disagree.
  const isForUnpaidOrder = hasUnpaidOrders(config)
  if (isForUnpaidOrder) addNewPaymentEvent(tapPage, 'unsettled_order_list', screen)
  else addNewPaymentEvent(tapPage, 'pay_for_new_order', newOrderScreen)
  return isForUnpaidOrder
    ? selectOrderForPayment({ source, counterparty, sourcePage })
    : payForNewOrderIntent({ favourites: config.favouriteCommodities, sourcePage })
}
