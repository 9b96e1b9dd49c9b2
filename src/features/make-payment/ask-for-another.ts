/*
 * Asks whether he wants to pay the same amount again, under the news that it has been paid, and
 * passes on the dialog's answer.
 */
import { getPaymentNews } from '../../backend/payments/payment-news'
import { getString } from '../../texts/localization'
import { askGenericDialog } from '../../ui/overlays/question-dialog'
import type { AskForAnother } from './attempt-end'

export const askForAnother: AskForAnother = (amount) =>
  askGenericDialog({
    title: getPaymentNews(amount, 'paymentSuccess'),
    description: getString('askForAnotherPayment'),
    negativeText: getString('no'),
    positiveText: getString('yes'),
  })
