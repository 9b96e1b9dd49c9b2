import { insertDataToDB } from '../../backend/counterparties/counterparty-cache'
import { getContactDetails } from '../../backend/rest-client/counterparties'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { getMapCheckedString, getMapCheckedTruth, type JsonMap } from '../../core/json-readers'
import { Creation } from '../../core/once/creation'
import { Submit } from '../../core/once/submit'
import { WishBook } from '../../core/once/wishes'
import { done, type Outcome } from '../../core/outcome'

/** Whose number it shall be: a known trader's, or that of whoever is added with it. */
interface PartyNumber {
  mobileNumber: string
  userId?: string
}

const wishes = new WishBook<PartyNumber>('party')

/** The counterparty who has the number by now. */
async function findParty({ mobileNumber, userId }: PartyNumber): Promise<Outcome<readonly JsonMap[]>> {
  const outcome = await getContactDetails(mobileNumber, getUserRoleEnum())
  if (outcome.status === 'refused') return done([])
  if (outcome.status === 'failed') return { status: 'unanswered' }
  if (outcome.status !== 'done') return outcome
  const isParty = getMapCheckedTruth(outcome.value, 'is_party', false)
  const isMeant = !userId || getMapCheckedString(outcome.value, 'user_id') === userId
  return done(isParty && isMeant ? [outcome.value] : [])
}

/** He is among the counterparties on the phone at once, also when the connection goes before the list comes anew. */
function keepOnPhone(party: JsonMap) {
  if (!party.user_id) return
  const total = AppPreferences.loaderOrBuyerTotalCount
  insertDataToDB([party], total + 1, total > 0).catch(() => {})
}

/**
 * Sends what gives the trader a counterparty, or a counterparty his number. It is done once, whatever becomes of the
 * connection: `unanswered` only where the back end could not be asked either.
 */
export class PartySubmit extends Submit<[PartyNumber], Outcome<JsonMap>> {
  constructor(send: (changeKey: string) => Promise<Outcome<JsonMap>>, { isNewParty = true } = {}) {
    const creation = new Creation<PartyNumber, JsonMap>(
      {
        service: 'APP',
        create: (_, key) => send(key),
        list: findParty,
        idOf: ({ user_id }) => String(user_id),
        isUnique: true,
        adds: isNewParty ? 'party' : undefined,
        complete: async (party) => done(isNewParty && keepOnPhone(party)),
      },
      wishes,
    )
    super(creation.run)
  }
}
