import { getUserRoleEnum } from '../../core/app-preferences'
import { isJsonMap, type JsonMap } from '../../core/json-readers'
import type { PageOf } from '../../core/loading/paged-list'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { readOrder } from '../orders/order'
import { code, inside, recordReader, text, unlessEmpty } from '../records/fields'
import { pageAfter, pageReader } from '../records/pages'
import { readUserAgentModel } from '../records/user-agent-model'
import { getCreditPayments } from '../rest-client/payments'

const readEntry = recordReader({
  paymentId: text('payment_id'),
  /** What a trader calls the payment by. */
  serialNumber: text('serial_number'),
  amount: text('amount'),
  /** yyyy-MM-dd */
  date: text('date'),
  paymentType: code('payment_type'),
  mode: code('mode'),
  /** To whom it went. For used credit that was paid back, that may be named by an empty object. */
  party: ({ user }) => (isJsonMap(user) ? readUserAgentModel(user) : undefined),
  order: inside('related_order', unlessEmpty(readOrder)),
})

export type CreditEntry = NonNullable<ReturnType<typeof readCreditEntry>>

/** An entry without an id, or that names nobody, is left out. */
function readCreditEntry(map: JsonMap) {
  const { party, ...entry } = readEntry(map)
  const id = entry.paymentId || entry.serialNumber
  return id && party ? { ...entry, id, party } : undefined
}

const getCreditPage = getCreditPayments(pageReader(readCreditEntry))

/** What was paid from the credit line and paid back, the latest first. Pages count from 1. */
export const getCreditHistory = async (page: number, rowsBefore: number): Promise<Outcome<PageOf<CreditEntry>>> =>
  mapOutcome(await getCreditPage(getUserRoleEnum(), page), pageAfter(rowsBefore))

/** Used credit that was paid back. All others are payments for an order. */
export const isPayback = ({ paymentType, mode }: CreditEntry) => paymentType === 'live' && mode === 'zorvi'
