import type { AskForAnother } from '../../backend/payments/equal-checkout'
import { getPaymentNews } from '../../backend/payments/payment-news'
import { getString } from '../../texts/localization'
import { askGenericDialog } from './question-dialog'

export const askForAnother: AskForAnother = (amount) =>
  askGenericDialog({
    title: getPaymentNews(amount, 'paymentSuccess'),
    description: getString('askForAnotherPayment'),
    negativeText: getString('no'),
    positiveText: getString('yes'),
  })
