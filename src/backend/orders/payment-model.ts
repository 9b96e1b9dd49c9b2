import type { JsonMap } from '../../core/json-readers'
import { readBankDetails } from '../records/bank-details'
import { day } from '../records/day-field'
import { code, inside, recordReader, rowReader, text, unlessEmpty } from '../records/fields'
import { pageReader } from '../records/pages'
import type { Standing } from './order-standing'

export type PaymentModel = ReturnType<typeof readPaymentModel>

/** What a payment says of itself, for lists that don't name its id. */
const readContent = (map: JsonMap) =>
  ['payment_type', 'mode', 'date', 'amount'].flatMap((key) => text(key)(map) || []).join(' ')

/** Only what was paid online is sent on through a bank. */
const isPaidOutByBank = (map: JsonMap) => code('mode')(map) === 'bank' && code('payout_status')(map) !== ''

/** A payment as it stands under its order or in a counterparty's profile. */
export const readPaymentModel = recordReader({
  /** "" where the list doesn't say. */
  paymentId: text('payment_id'),
  /** Tells it apart from the others in its list. */
  rowId: (map) => text('payment_id')(map) || text('serial_number')(map) || readContent(map),
  /** "bank", "cash" or "zorvi" */
  mode: code('mode'),
  /** "live" online, "zorvi_credit" by credit; anything else was only recorded. */
  paymentType: (map) => code('payment_type', isPaidOutByBank(map) ? 'live' : '')(map),
  date: day('date'),
  amount: text('amount'),
  zorviCreditStatus: code('zorvi_credit_status'),
  payoutStatus: code('payout_status'),
  bankAccount: inside('bank_account', unlessEmpty(readBankDetails)),
})

/** Among payments without an id that say the same, each is known by its place. */
export function tellApart(payments: readonly PaymentModel[]): PaymentModel[] {
  const counts = new Map<string, number>()
  return payments.map((payment) => {
    const { paymentId, rowId } = payment
    const place = counts.get(rowId) ?? 0
    counts.set(rowId, place + 1)
    return paymentId || place === 0 ? payment : { ...payment, rowId: `${rowId} ${place}` }
  })
}

const readPage = pageReader(rowReader(readPaymentModel, 'rowId'))

export function readPaymentPage(map: JsonMap) {
  const page = readPage(map)
  return { ...page, results: tellApart(page.results) }
}

/** By the way of paying, then by the state in which the payment is. */
const statuses: Readonly<Record<string, Readonly<Record<string, Standing>>>> = {
  'zorvi zorvi_credit': {
    approved: { text: 'approved', kind: 'good' },
    pending_approved: { text: 'pending', kind: 'waiting' },
    failed: { text: 'declined', kind: 'bad' },
  },
  'bank live': {
    transaction_in_progress: { text: 'in_process', kind: 'waiting' },
    transaction_failed: { text: 'failed', kind: 'bad' },
  },
}

/** None for a payment about which there is nothing to say: it was made. */
export const getPaymentStatus = ({
  mode,
  paymentType,
  zorviCreditStatus,
  payoutStatus,
}: Pick<PaymentModel, 'mode' | 'paymentType' | 'zorviCreditStatus' | 'payoutStatus'>) =>
  statuses[`${mode} ${paymentType}`]?.[mode === 'bank' ? payoutStatus : zorviCreditStatus]

export type PaymentMode = 'online' | 'bank' | 'cash' | 'zorviCredit'

const modes = new Map<string, PaymentMode>([
  ['bank', 'bank'],
  ['cash', 'cash'],
  ['zorvi', 'zorviCredit'],
])

/** The way of paying, which is also the key of its text; nothing for one that the app doesn't know. */
export const getPaymentMode = ({ mode, paymentType }: PaymentModel): PaymentMode | undefined =>
  mode === 'bank' && paymentType === 'live' ? 'online' : modes.get(mode)
