import { openScreen } from './open-screen'
import { paymentPage } from './payment-intents'

/** A buyer's credit line: what he can use, what he owes, and all that was paid from it. */
export const openCreditHistory = () =>
  void openScreen(
    () => import('../features/credit/credit-history-screen').then(({ CreditHistoryScreen }) => CreditHistoryScreen),
    {},
    { link: ['credit_history'] },
  )

/** Pays used credit back. As on the page of any payment, a checkout in doubt is settled there. */
export const paybackAmountIntent = () =>
  void openScreen(
    () => import('../features/credit/payback-screen').then(({ PaybackScreen }) => PaybackScreen),
    {},
    { name: paymentPage },
  )

/** Says that credit was paid back, in place of the page on which it was. */
export const paymentSuccessIntent = () =>
  void openScreen(
    () => import('../features/credit/payment-success-screen').then(({ PaymentSuccessScreen }) => PaymentSuccessScreen),
    {},
    { way: 'replaceTop' },
  )
