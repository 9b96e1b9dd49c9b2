/*
 * Chooses the cards for a payment by how it was made and sets their order on the page. A payback
 * gets the credit cards around the transfer details; other payments get the counterparty first and
 * the linked order last, with either Transfer or Recorded between them. Everything is derived from
 * the payment, the operator's config and the user's role, and no state is kept. Bank facts and
 * images leave no gap when they are empty.
 */
import { Info } from 'lucide-preact'
import type { PaymentDetails } from '../../backend/payments/payment-graph-repo'
import { isPaybackPayment, isRefund, isTransfer, type PaymentItem } from '../../backend/payments/payment-item'
import { getUserRoleEnum } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { PaymentStatusAndAmountCard, RecordedPaymentAmountCard } from './amount-cards'
import { CounterpartyCard } from './counterparty-card'
import { PayByZorviCard, ZorviCreditDetailsCard } from './credit-cards'
import { SectionTitle } from './detail-actions'
import { BankAccountItem } from './facts'
import { LinkedOrderCard } from './linked-order-card'
import { PaymentImagesCard, PaymentReceiptCard } from './receipt-sections'

/** What the bank says of the money on its way. */
const BankFacts = ({ payment: { bankDetails, mode, utr } }: { payment: PaymentItem }) => (
  <div class="flex flex-col gap-4 pb-4">
    {bankDetails && (bankDetails.bankAccountHolderName || bankDetails.bankAccountNumber) && (
      <BankAccountItem
        title={`${getString('paymentDetailsTxtBeneficiary')}${bankDetails.bankAccountHolderName}`}
        value={bankDetails.bankAccountNumber && `${getString('a_c_number')} • ${bankDetails.bankAccountNumber}`}
      />
    )}
    {mode && <BankAccountItem title={getString('paymentDetailsTxtModeOfPayment')} value={mode} />}
    {utr && <BankAccountItem title={getString('paymentDetailsTxtUTR')} value={utr} canBeCopied />}
  </div>
)

/** What an online payment, one by credit and a payback have in common. */
const Transfer = ({ payment, config }: PaymentDetails) => {
  const { informationText } = payment.paymentStatus
  // Only a refund depends on the role: for 'ca' this is false || false, so the receipt card is
  // left out, while 'la' keeps it. True does not promise that a receipt exists, as the card itself
  // then offers to share the payment instead.
  const hasReceipt = !isRefund(payment) || getUserRoleEnum() === 'la'
  return (
    <>
      <section class="bg-white">
        <SectionTitle title="paymentDetailsTxtPaymentDetails" />
        <PaymentStatusAndAmountCard payment={payment} config={config} />
        {informationText && (
          <TextWithIcon
            id="tvPaymentInformationText"
            title={informationText}
            icon={<Info size={14} class="shrink-0" />}
            isIconAtTop
            class="caption12ptRegular gap-2 px-4 pb-6 text-ink-soft"
          />
        )}
        <BankFacts payment={payment} />
      </section>
      {hasReceipt && <PaymentReceiptCard payment={payment} config={config} />}
    </>
  )
}

/**
 * The images card has a title strip of its own, so without the length check a payment with no
 * photos would show a heading over nothing.
 */
const Recorded = ({ payment, config }: PaymentDetails) => (
  <>
    <SectionTitle title="paymentDetailsTxtPaymentDetails" />
    <RecordedPaymentAmountCard payment={payment} config={config} />
    {payment.images.length > 0 && <PaymentImagesCard payment={payment} />}
  </>
)

/** All that is known of a payment, by the way in which it was made. */
export const PaymentDetailsView = (details: PaymentDetails) => {
  const { payment } = details
  // Asked before isTransfer, because a payback can have the payment type 'live' like an ordinary
  // online payment. Returning here also keeps the counterparty and linked order cards off the
  // page.
  if (isPaybackPayment(payment))
    return (
      <>
        <PayByZorviCard {...details} />
        <Transfer {...details} />
        <ZorviCreditDetailsCard {...details} />
      </>
    )
  // The capital letter matters: JSX would take a lower-case name for an HTML element instead of
  // this variable.
  const Payment = isTransfer(payment) ? Transfer : Recorded
  return (
    <>
      <CounterpartyCard {...details} />
      <Payment {...details} />
      <LinkedOrderCard {...details} />
    </>
  )
}
