/*
 * Shows a yes-or-no dialog whose title gives the news about an amount, by default that a payment
 * succeeded, and whose text asks about another payment.
 */
import type { AskForAnother } from '../../backend/payments/equal-checkout'
import { getPaymentNews } from '../../backend/payments/payment-news'
import { getString } from '../../texts/localization'
import { askGenericDialog } from './question-dialog'

export const askForAnother: AskForAnother = (amount, news = 'paymentSuccess') =>
  askGenericDialog({
    title: getPaymentNews(amount, news),
    description: getString('askForAnotherPayment'),
    negativeText: getString('no'),
    positiveText: getString('yes'),
  })
