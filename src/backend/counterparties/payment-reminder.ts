import { signal } from '@preact/signals'
import { getMapCheckedTruth, type JsonMap } from '../../core/json-readers'
import { Submit } from '../../core/once/submit'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { mayRemindOfPayment, remindManagedClient, remindOfPayment } from '../rest-client/counterparties'

/** What a buyer is asked for: the money for one order, or all that he owes the trader. */
export interface Debt {
  buyerId: string
  orderId: string | null
  /** A managed client is reminded by customer care. */
  isManagedClient: boolean
}

/** Whether the buyer may be reminded from now on; nothing when the reply doesn't say. */
const readAllowed = (reply: JsonMap) => getMapCheckedTruth(reply, 'allowed', undefined)

const look = async ({ buyerId, orderId }: Debt) =>
  mapOutcome(await mayRemindOfPayment(buyerId, orderId ?? ''), readAllowed)

async function send({ buyerId, orderId, isManagedClient }: Debt) {
  const request = isManagedClient ? remindManagedClient : remindOfPayment
  const type = orderId === null ? 'PAYMENT_REMINDER_BUYER' : 'PAYMENT_REMINDER_ORDER'
  const outcome = await request({ type, data: { order_id: orderId, cp_id: buyerId } })
  // Whoever was asked for all that he owes isn't asked again at once, also where the reply doesn't say so.
  return mapOutcome(outcome, (reply) => readAllowed(reply) ?? (orderId === null ? false : undefined))
}

/** After a lost answer: a buyer who may no longer be reminded has been. If he still may, nobody knows. */
async function settle(debt: Debt): Promise<Outcome<boolean | undefined>> {
  const outcome = await look(debt)
  const isSettled = outcome.status === 'ended' || (outcome.status === 'done' && outcome.value === false)
  return isSettled ? outcome : { status: 'unanswered' }
}

/** Asks a buyer for his money, once. */
export class PaymentReminder extends Submit<[Debt], Outcome<unknown>> {
  /** Whether the buyer may be reminded now. Only the back end decides that. */
  readonly isAllowed = signal(false)

  constructor() {
    super((debt) => this.remind(debt))
  }

  /** Asks whether the buyer may be reminded. False when no answer came. */
  readonly check = async (debt: Debt) => {
    const outcome = await look(debt)
    if (outcome.status !== 'done') return false
    this.isAllowed.value = outcome.value === true
    return true
  }

  private async remind(debt: Debt) {
    const sending = await send(debt)
    const isDoubtful = sending.status === 'unanswered' || (sending.status === 'failed' && !sending.isUndone)
    const outcome = isDoubtful ? await settle(debt) : sending
    if (outcome.status === 'done' && outcome.value !== undefined) this.isAllowed.value = outcome.value
    return outcome
  }
}
