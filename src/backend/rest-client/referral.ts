import { AppPreferences } from '../../core/app-preferences'
import { referralConsent, referralData, referralRows, rows } from '../envelopes'
import { type PostRedeemModel, postRedeemBody, readCashBackItemModel, readEarnItemModel } from '../records/earnings'
import { get, path, post } from '../rest'

export const checkReferralCode = get(
  'APP',
  (code: string) => ({ path: path`/refer/validate/code/${code}` }),
  referralData(),
)

/** Records who brought the trader to the app. */
export const createReferral = post('APP', '/refer/create', referralData())

/** Steps, terms and headline. */
export const getReferralStepsData = get('APP', '/refer/scheme', referralData())

/** Whom the trader has brought. */
export const getReferralUsersData = get('APP', '/refer/list', referralRows())

/** What that has earned him. */
export const getUserRewardData = get(
  'APP',
  () => ({ path: path`/refer/details/${AppPreferences.userId}` }),
  referralData(),
)

export const referralCashBack = get(
  'APP',
  (pageIndex: number) => ({
    path: path`/v2/account/${AppPreferences.userId}/cashback`,
    query: { limit: 20, index: pageIndex },
  }),
  rows(readCashBackItemModel),
)

/** Pays earnings out to a bank account. */
export const redeemReward = post(
  'APP',
  (reward: PostRedeemModel) => ({ path: path`/redeem/create/${AppPreferences.userId}`, body: postRedeemBody(reward) }),
  referralConsent,
)
export const redeemHistory = get(
  'APP',
  () => ({ path: path`/redeem/history/${AppPreferences.userId}` }),
  referralRows(readEarnItemModel),
)
