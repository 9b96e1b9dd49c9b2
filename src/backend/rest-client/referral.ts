import { AppPreferences } from '../../core/app-preferences'
import { referralConsent, referralData, referralRows, rows } from '../envelopes'
import { type PostRedeemModel, postRedeemBody, readCashBackItemModel, readEarnItemModel } from '../records/earnings'
import { get, path, post } from '../rest'
import { readReferralRewardDataModel, readReferralStepsModel, readReferralUserItem } from '../rewards/referral-models'

export const checkReferralCode = get(
  'APP',
  (code: string) => ({ path: path`/refer/validate/code/${code}` }),
  referralData(),
)

/** Records who brought the trader to the app. */
export const createReferral = post('APP', '/refer/create', referralConsent)

/** How an invitation earns something. */
export const getReferralSteps = get('APP', '/refer/scheme', referralData(readReferralStepsModel))

/** Who already earns with invitations. */
export const getReferredTraders = get('APP', '/refer/list', referralRows(readReferralUserItem))

/** Whom the trader has brought, and what that has earned him. */
export const getReward = get(
  'APP',
  () => ({ path: path`/refer/details/${AppPreferences.userId}` }),
  referralData(readReferralRewardDataModel),
)

export const getCashBacks = get(
  'APP',
  (pageIndex: number) => ({
    path: path`/v2/account/${AppPreferences.userId}/cashback`,
    query: { limit: 20, index: pageIndex },
  }),
  rows(readCashBackItemModel),
)

/** Pays earnings out to a bank account. Every attempt at one payout carries the same key. */
export const redeemReward = post(
  'APP',
  (reward: PostRedeemModel, changeKey: string) => ({
    path: path`/redeem/create/${AppPreferences.userId}`,
    body: postRedeemBody(reward),
    changeKey,
  }),
  referralConsent,
)
export const getRedemptions = get(
  'APP',
  () => ({ path: path`/redeem/history/${AppPreferences.userId}` }),
  referralRows(readEarnItemModel),
)
