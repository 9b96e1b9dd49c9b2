import type { Outcome } from '../../core/outcome'
import { isConnected } from '../../platform/connection'

/** For the words alone: whoever signs in with his data used up reads that it is the connection, and not that it failed. */
export async function nameMissingConnection<Reply>(outcome: Outcome<Reply>): Promise<Outcome<Reply>> {
  return outcome.status === 'unanswered' && !(await isConnected()) ? { status: 'offline' } : outcome
}
