import { Happening } from '../../core/happening'
import type { Outcome } from '../../core/outcome'
import type { PagedList } from '../../core/paged-list'
import type { UserAgentModel } from '../records/user-agent-model'
import { getPartyDetails } from '../rest-client/counterparties'

/** What the trader has just been told of one counterparty. */
const partyNews = new Happening<UserAgentModel>()

/** Asks how the trader stands with a counterparty. The list on which he is hears of it too. */
export async function lookUpParty(partyId: string): Promise<Outcome<UserAgentModel>> {
  const outcome = await getPartyDetails(partyId)
  if (outcome.status === 'done') partyNews.emit(outcome.value)
  return outcome
}

/** Keeps a list of counterparties true to what he learns of them on their pages. Returns the way to stop. */
export const followParties = (list: PagedList<UserAgentModel>) =>
  partyNews.listen(({ userId, username, hasInvalidNumber, totalDue }) => {
    const isMeant = (row: UserAgentModel) => row.userId === userId
    if (!list.rows.peek().some(isMeant)) return
    const newer = { username, hasInvalidNumber, pendingAmount: String(totalDue) }
    list.change((rows) => rows.map((row) => (isMeant(row) ? { ...row, ...newer } : row)))
  })
