import { Creation } from '../../core/creation'
import { parseJsonMap } from '../../core/json-readers'
import { toAmount } from '../../core/money'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { WishBook } from '../../core/wishes'
import type { EarnItemModel } from '../records/earnings'
import { redeemHistory, redeemReward } from '../rest-client/referral'

/** How much a trader wants to have paid out, and to which of his bank accounts. */
export interface RedemptionWish {
  /** Whole rupees. */
  amount: number
  bankId: string
  accountNumber: string
  ifscCode: string
}

interface Redemption {
  /** The history names none by an id, so it is told by how many equal ones there were before it. */
  nth: number
}

const wishes = new WishBook('redemption')

const isMeant =
  ({ amount, accountNumber, ifscCode }: RedemptionWish) =>
  (entry: EarnItemModel) =>
    toAmount(entry.amount)?.eq(amount) === true &&
    entry.accountNumber === accountNumber &&
    entry.ifsc.toUpperCase() === ifscCode.toUpperCase()

async function listEqual(wish: RedemptionWish): Promise<Outcome<readonly Redemption[]>> {
  return mapOutcome(await redeemHistory(), (history) => history.filter(isMeant(wish)).map((_, nth) => ({ nth })))
}

const idOf = ({ nth }: Redemption) => String(nth)

/** Where a trader sees what was paid out to him, one that he may have asked for is told as well. */
export function tellSeenRedemptions(history: readonly EarnItemModel[]) {
  for (const text of Object.keys(wishes.all())) {
    const equal = history.filter(isMeant(parseJsonMap(text) as unknown as RedemptionWish))
    wishes.see(
      equal.map((_, nth) => ({ nth })),
      idOf,
      (other) => other === text,
    )
  }
}

/** Pays out one reward, once. */
export const createRedemptionCreation = () =>
  new Creation<RedemptionWish, Redemption>(
    {
      // The reply doesn't tell one redemption from another, however well the service knows a key: the history does.
      service: 'redemption',
      create: async ({ amount, bankId }, key) =>
        mapOutcome(await redeemReward({ amount: String(amount), bankId }, key), () => ({ nth: -1 })),
      list: listEqual,
      idOf,
    },
    wishes,
  )

/** What has been asked for, and nobody could say so far whether it was paid out. */
export const getRedemptionsInDoubt = (): readonly RedemptionWish[] =>
  Object.entries(wishes.all())
    .filter(([, { isInDoubt }]) => isInDoubt)
    .map(([text]) => parseJsonMap(text) as unknown as RedemptionWish)
