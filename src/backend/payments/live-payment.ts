import { done, mapOutcome, type Outcome } from '../../core/outcome'
import type { BankDetails } from '../records/bank-details'
import { flag, inside, recordReader, text, whole } from '../records/fields'
import { checkPayViaCredit, initiatePayment } from '../rest-client/payments'

export type GatewayPayment = ReturnType<typeof readGatewayPayment>

/** A payment that the back end has opened at the gateway. */
export const readGatewayPayment = recordReader({
  paymentId: text('payment_id'),
  gatewayOrderId: text('razorpay_order_id'),
  gatewayKey: text('razorpay_key'),
})

interface OnlinePayment {
  orderId: string
  partyId: string
  /** Whole rupees. */
  amount: number
  account: BankDetails
  source: string
}

/** Opens an online payment. Nobody has paid anything by that. */
export const openOnlinePayment = async ({ orderId, partyId, amount, account, source }: OnlinePayment) => {
  const body = {
    bank_account_id: account.id,
    amount_paise: String(amount * 100),
    la_id: partyId,
    order_id: orderId,
    source,
  }
  return mapOutcome(await initiatePayment(body), readGatewayPayment)
}

export interface CreditCheck {
  isAllowed: boolean
  /** Whole rupees. */
  creditLeft: number
  /** Why not, in the back end's own words. */
  reason: string
}

const readCreditCheck = recordReader({
  isAllowed: flag('credit_allowed'),
  creditLeft: inside('credit_details', whole('zorvi_credit_left')),
})

/** Whether so much of an order may be paid from the trader's credit line. A refusal is an answer too. */
export async function checkCredit(orderId: string, amount: number): Promise<Outcome<CreditCheck>> {
  const outcome = await checkPayViaCredit(orderId, String(amount))
  if (outcome.status === 'refused') return done({ isAllowed: false, creditLeft: 0, reason: outcome.message })
  if (outcome.status !== 'done') return outcome
  return done({ ...readCreditCheck(outcome.value), reason: outcome.message })
}
