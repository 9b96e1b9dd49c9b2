import type { Outcome } from '../core/outcome'
import { isConnected } from './connection'

/**
 * A lost answer is a missing connection where the phone reaches nobody: whose data is used up reads that, and not that
 * something failed. Only for what does no harm when it is done twice.
 */
export async function nameMissingConnection<Reply>(outcome: Outcome<Reply>): Promise<Outcome<Reply>> {
  return outcome.status === 'unanswered' && !(await isConnected()) ? { status: 'offline' } : outcome
}
