/*
 * Draws one payment as a row: a round sign for the way of paying, then the mode and amount above
 * the date and status. The sign and the text both start from `getPaymentMode`, but each has its
 * own fallback when that gives nothing. The row is built of spans alone and keeps no state.
 */
import { Banknote, Landmark } from 'lucide-preact'
import { getPaymentMode, getPaymentStatus, type PaymentModel } from '../../backend/orders/payment-model'
import { convertDate, ddMMMyyyy } from '../../core/dates'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { NetworkImageView } from '../pictures/network-image-view'
import { ZorviMark } from '../pictures/zorvi-mark'
import { StatusPill } from './status-pill'

/**
 * `size-10` is 40 pixels on Tailwind's default scale, as large as the bank logo asked for below,
 * so the sign fills the same circle when it stands in as the placeholder.
 */
const face = 'flex size-10 shrink-0 items-center justify-center rounded-full bg-green-soft text-green-dark'

const banknote = <Banknote size={20} strokeWidth={1.5} />
const bank = <Landmark size={20} strokeWidth={1.5} />
/**
 * Looked up by what `getPaymentMode` returns, so a new mode needs an entry here as well as a text
 * of the same key, which `getModeText` reads.
 */
const modeSigns = { online: bank, bank, cash: banknote, zorviCredit: <ZorviMark size={24} /> }

/** How it was paid: online with the sign of the trader's bank. */
const ModeSign = ({ payment }: { payment: PaymentModel }) => {
  // With `cash` the banknote shows, and so it does when there is no known mode. With `online` the
  // logo of the bank account is asked for, and the bank sign goes along as its placeholder.
  const mode = getPaymentMode(payment)
  const sign = <span class={face}>{mode ? modeSigns[mode] : banknote}</span>
  return mode === 'online' ? (
    <NetworkImageView imageUrl={payment.bankAccount?.bankLogo} width={40} height={40} isCircular placeholder={sign} />
  ) : (
    sign
  )
}

/** A way of paying that the app doesn't know is called as the back end calls it. */
function getModeText(payment: PaymentModel) {
  const mode = getPaymentMode(payment)
  // Suppose the record says `cheque` and no mode is recognised: then `cheque` itself is put into
  // the "via" text. If the record names no mode either, the row just says "payment".
  const name = mode ? getString(mode) : payment.mode
  return name ? fill(getString('via'), name) : getString('payment')
}

/** One payment in the history of an order or of a counterparty. */
export const PaymentRow = ({ payment }: { payment: PaymentModel }) => {
  const status = getPaymentStatus(payment)
  // `--` stands for no date here and is left blank below; the line keeps its minimum height even
  // when there is no status either.
  const date = convertDate(payment.date, ddMMMyyyy)
  return (
    <span class="flex items-center gap-3 border-b border-ground bg-white p-4" data-testid="payment_row">
      <ModeSign payment={payment} />
      <span class="block min-w-0 flex-1">
        <span class="flex items-baseline justify-between gap-2">
          <span class="body2_14ptMedium min-w-0 text-ink">{getModeText(payment)}</span>
          <span class="subTitle1_16ptBold shrink-0 text-ink">
            {payment.amount && getFormattedAmountWithRupeeSymbol(payment.amount)}
          </span>
        </span>
        <span class="mt-1 flex min-h-6 items-center justify-between gap-2">
          <span class="caption12ptRegular text-ink-soft">{date === '--' ? '' : date}</span>
          {status && <StatusPill kind={status.kind} text={getString(status.text)} />}
        </span>
      </span>
    </span>
  )
}
