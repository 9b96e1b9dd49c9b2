import { flag, recordReader, rows, text, toldDecimal, toldWhole, whole } from '../records/fields'

export type RewardItemModel = ReturnType<typeof readRewardItemModel>

/** Somebody whom the trader has invited, and how far he has come. */
const readRewardItemModel = recordReader({
  name: text('name'),
  role: text('role'),
  amount: toldDecimal('earned'),
  isEarned: flag('is_earned'),
  steps: rows('steps', recordReader({ name: text('name'), isDone: flag('status') })),
})

/** What the trader has earned with his invitations. An amount that isn't named is no zero. */
export const readReferralRewardDataModel = recordReader({
  /** Whole rupees that he can have paid out now. */
  redeemable: toldWhole('referral_reward'),
  currencySymbol: text('currency_symbol'),
  totalEarnings: toldDecimal('total_earnings'),
  totalReferrals: whole('total_referrals'),
  rewards: rows('referral_list', readRewardItemModel),
})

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
  amount: toldDecimal('earned'),
  currency: text('currency'),
  image: (map) => text('secondary_image' in map ? 'image' : 'image_url')(map),
  secondaryImage: text('secondary_image'),
  isSecondaryItem: (map) => 'secondary_image' in map,
})
