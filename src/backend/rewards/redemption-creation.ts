import { Creation } from '../../core/once/creation'
import { WishBook } from '../../core/once/wishes'
import { mapOutcome } from '../../core/outcome'
import type { EarnItemModel } from '../records/earnings'
import { mayBe, mayBeAmount } from '../records/may-be'
import { getRedemptions, redeemReward } from '../rest-client/referral'

/** How much a trader wants to have paid out, and to which of his bank accounts. */
export interface RedemptionWish {
  /** Whole rupees. */
  amount: number
  bankId: string
  accountNumber: string
  ifscCode: string
}

export interface Redemption {
  /** "" where the back end hasn't said. */
  id: string
}

const wishes = new WishBook<RedemptionWish>('redemption')

const isMeant =
  ({ amount, accountNumber, ifscCode }: RedemptionWish) =>
  (entry: EarnItemModel) =>
    mayBeAmount(entry.amount, amount) &&
    mayBe(entry.accountNumber, accountNumber) &&
    mayBe(entry.ifsc.toUpperCase(), ifscCode.toUpperCase())

/** The history brings no ids, so each payout gets one from what it says and its place among equal ones. */
const findEqual = (history: readonly EarnItemModel[], wish: RedemptionWish): readonly Redemption[] =>
  history
    .filter(isMeant(wish))
    .map((_, nth) => ({ id: [wish.accountNumber, wish.ifscCode, wish.amount, nth].join(' ') }))

const idOf = ({ id }: Redemption) => id

/** Call it with the whole history as soon as he sees it: it tells what became of the payouts that he has asked for. */
export const tellSeenRedemptions = (history: readonly EarnItemModel[]) =>
  wishes.see((wish) => findEqual(history, wish).map(idOf))

/** Pays out one reward, once. */
export const createRedemptionCreation = () =>
  new Creation<RedemptionWish, Redemption>(
    {
      // No `service` is named here: the reply brings no id, so only the history tells whether the payout exists.
      create: async ({ amount, bankId }, key) =>
        mapOutcome(await redeemReward({ amount: String(amount), bankId }, key), () => ({ id: '' })),
      list: async (wish) => mapOutcome(await getRedemptions(), (history) => findEqual(history, wish)),
      idOf,
    },
    wishes,
  )

/** What has been asked for, and nobody could say so far whether it was paid out. */
export const getRedemptionsInDoubt = wishes.getInDoubt
