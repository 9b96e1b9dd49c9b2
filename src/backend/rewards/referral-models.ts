import type { JsonMap } from '../../core/json-readers'
import { decimal, flag, recordReader, rows, text, whole } from '../records/fields'

export type RewardItemModel = ReturnType<typeof readRewardItemModel>

/** Somebody whom the trader has invited, and how far he has come. */
const readRewardItemModel = recordReader({
  name: text('name'),
  role: text('role'),
  amount: decimal('earned'),
  isEarned: flag('is_earned'),
  steps: rows('steps', recordReader({ name: text('name'), isDone: flag('status') })),
})

const readRewards = recordReader({
  /** Whole rupees that he can have paid out now. */
  redeemable: whole('referral_reward'),
  currencySymbol: text('currency_symbol'),
  totalEarnings: decimal('total_earnings'),
  totalReferrals: whole('total_referrals'),
  rewards: rows('referral_list', readRewardItemModel),
})

/** What the trader has earned with his invitations. Fails without the amounts: that they are missing is no zero. */
export function readReferralRewardDataModel(map: JsonMap) {
  if (map.referral_reward == null || map.total_earnings == null) throw new TypeError('The reply names no earnings')
  return readRewards(map)
}

/** How an invitation earns something, step by step. */
export const readReferralStepsModel = recordReader({
  headline: text('headline'),
  summary: text('steps_summary'),
  steps: rows('steps', recordReader({ name: text('name'), image: text('image') })),
})

export type ReferralUserItem = ReturnType<typeof readReferralUserItem>

/** Somebody who already earns with invitations, alone or as one of two. */
export const readReferralUserItem = recordReader({
  name: text('name'),
  role: text('role'),
  amount: decimal('earned'),
  currency: text('currency'),
  image: (map) => text('secondary_image' in map ? 'image' : 'image_url')(map),
  secondaryImage: text('secondary_image'),
  isSecondaryItem: (map) => 'secondary_image' in map,
})
