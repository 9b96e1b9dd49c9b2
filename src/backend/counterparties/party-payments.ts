import type { PageOf } from '../../core/loading/paged-list'
import { mapOutcome, type Outcome } from '../../core/outcome'
import type { PaymentModel } from '../orders/payment-model'
import { pageAfter } from '../records/pages'
import { getPartyPayments } from '../rest-client/counterparties'

type WithCounterparty = Parameters<typeof getPartyPayments>[0]

/** One page, counted from 1, of what was paid between the trader and one counterparty. */
export const getPaymentsWithCounterparty = async (
  which: WithCounterparty,
  rowsBefore: number,
): Promise<Outcome<PageOf<PaymentModel>>> => mapOutcome(await getPartyPayments(which), pageAfter(rowsBefore))
