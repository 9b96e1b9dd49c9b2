/*
 * Draws two cards for a payment that pays back credit: one for the head of the page, one with the
 * balances. Both end in the same CreditLedger button, which reports the tap and then opens the
 * credit history. Each card spreads the whole payment details into it, so the button finds the
 * payment for its event and the config for its icon and colour.
 */
import { ChevronRight } from 'lucide-preact'
import { cashLedgerClickEvent } from '../../backend/payments/payment-events'
import type { PaymentDetails } from '../../backend/payments/payment-graph-repo'
import { getToldAmount } from '../../core/money'
import { openCreditHistory } from '../../navigation/credit-intents'
import { getString } from '../../texts/localization'
import { NetworkImageView } from '../../ui/pictures/network-image-view'
import { ZorviMark } from '../../ui/pictures/zorvi-mark'
import { DetailAction, DetailActions, SectionTitle } from './detail-actions'
import { Fact, Facts } from './facts'

/**
 * Adds what tells one card's button from the other's. The type of source is taken from the event
 * function, so a name that the event doesn't accept fails to compile.
 */
interface LedgerProps extends PaymentDetails {
  id: string
  /** The card's name in the events. */
  source: Parameters<typeof cashLedgerClickEvent>[1]
}

/** The way from a card to the credit line. */
const CreditLedger = ({ payment, config, id, source }: LedgerProps) => {
  // Serves both cards: from the head the event carries 'payment_profile', from the balances
  // 'payment_credit'. It is sent before the credit history opens.
  const open = () => {
    cashLedgerClickEvent(payment, source)
    openCreditHistory()
  }
  return (
    <DetailActions>
      <DetailAction
        title="paymentDetailsTxtZorviCreditLedger"
        icon={ChevronRight}
        iconUrl={config.zorviPaybackButtonIcon}
        color={config.creditHistoryButtonTextColor}
        id={id}
        onTap={open}
      />
    </DetailActions>
  )
}

/** Stands at the head of a payment by which used credit was paid back: the other side is the operator. */
export const PayByZorviCard = (details: PaymentDetails) => (
  <section class="bg-white px-4 pt-4">
    <div class="flex items-center gap-4 pb-4">
      <NetworkImageView
        imageUrl={details.config.zorviPaybackIcon}
        width={56}
        height={56}
        isCircular
        placeholder={
          <span class="flex items-center justify-center bg-green-soft">
            <ZorviMark size={32} />
          </span>
        }
      />
      <p class="subTitle1_16ptBold min-w-0 flex-1 text-ink">{getString('paymentDetailsTxtZorviCreditPayback')}</p>
    </div>
    <CreditLedger {...details} id="btnCreditHistoryprofile" source="payment_profile" />
  </section>
)

/** How the trader's credit stood after he had paid some of it back. */
export const ZorviCreditDetailsCard = (details: PaymentDetails) => {
  // Read without a check, so this card may be drawn only for a payment that has creditInfo; taking
  // the balances from undefined would throw.
  const { availableBalance, pendingBalance } = details.payment.creditInfo
  // The pending balance is red whatever its amount, zero included.
  return (
    <section class="bg-white">
      <SectionTitle title="paymentDetailsZorviCreditDetails" />
      <div class="pt-4">
        <Facts>
          <Fact
            label="paymentDetailsAvailableBalance"
            value={getToldAmount(availableBalance)}
            id="tvTotalZorviBalance"
          />
          <Fact
            label="paymentDetailsPendingBalance"
            value={getToldAmount(pendingBalance)}
            id="tvPendingBalance"
            class="text-red"
          />
        </Facts>
      </div>
      <div class="px-4">
        <CreditLedger {...details} id="btnCreditHistory" source="payment_credit" />
      </div>
    </section>
  )
}
