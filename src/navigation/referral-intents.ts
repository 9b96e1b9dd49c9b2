import type { BankDetails } from '../backend/records/bank-details'
import { openScreen } from './open-screen'

export interface ReferralProps {
  /** The opener's name in the events. "CashBack" shows a buyer his cash-backs first. */
  screen: 'Referral' | 'CashBack' | 'profile'
}

/** Where a trader invites others, and sees and takes out what that has earned him. */
export const referralScreenIntent = (screen: ReferralProps['screen']) =>
  void openScreen<never, ReferralProps>(
    () => import('../features/rewards/referral-screen').then(({ ReferralScreen }) => ReferralScreen),
    { screen },
    { link: ['referral_details'] },
  )

/** Says that rewards are paid out only after the KYC, and leads to it. */
export const redeemBlockerScreenIntent = () =>
  void openScreen(
    () => import('../features/rewards/redeem-blocker-screen').then((file) => file.RedeemBlockerScreen),
    {},
  )

export interface RedeemConfirmProps {
  currency: string
  /** Whole rupees: always all that can be redeemed. */
  amount: number
  account: BankDetails
}

/** Pays the reward out to a bank account once the trader has confirmed it; true when that is done. */
export const redeemScreenIntent = (props: RedeemConfirmProps) =>
  openScreen<true, RedeemConfirmProps>(
    () => import('../features/rewards/redeem-confirm-screen').then((file) => file.RedeemConfirmScreen),
    props,
  ).closed
