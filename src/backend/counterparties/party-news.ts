import { Happening } from '../../core/happening'
import type { PagedList } from '../../core/loading/paged-list'
import type { Outcome } from '../../core/outcome'
import { changeParty, mergeParties, type UserAgentModel } from '../records/user-agent-model'
import { getPartyDetails } from '../rest-client/counterparties'

interface PartyNews {
  partyId: string
  /** Brings what a list knows of him up to date. */
  change: (listed: UserAgentModel) => UserAgentModel
}

/** What the trader has just been told of one counterparty, or has told of him. */
export const partyNews = new Happening<PartyNews>()

/** Asks how the trader stands with a counterparty. Every list that shows the counterparty is brought up to date too. */
export async function lookUpParty(partyId: string): Promise<Outcome<UserAgentModel>> {
  const outcome = await getPartyDetails(partyId)
  if (outcome.status === 'done') {
    const { value: party } = outcome
    const { totalDue } = party
    // A list has another word for what is due.
    const newer = totalDue ? changeParty(party, { pending_amount: totalDue }) : party
    partyNews.emit({ partyId, change: (listed) => mergeParties(listed, newer) })
  }
  return outcome
}

/** He has given a counterparty the number that was missing. */
export const tellPartyNumber = (partyId: string, mobileNumber: string) =>
  partyNews.emit({
    partyId,
    change: (listed) => changeParty(listed, { username: mobileNumber, has_invalid_number: false }),
  })

/** Keeps a list of counterparties true to what he learns of them on their pages. Returns the way to stop. */
export const followParties = (list: PagedList<UserAgentModel>) =>
  partyNews.listen(({ partyId, change }) => list.changeRow(partyId, change))
