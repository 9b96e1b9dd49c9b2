/*
 * Draws the amount of a payment in two forms: over a coloured band that tells its status, or above
 * the date and mode of a payment that was only recorded. Both use AmountRow, so the amount and its
 * icon look the same in either. The status words, the colour and the icons come with the payment
 * and its config.
 */
import { IndianRupee } from 'lucide-preact'
import type { PaymentDetails } from '../../backend/payments/payment-graph-repo'
import { toColor } from '../../core/colors'
import { getString } from '../../texts/localization'
import { ServerHtml } from '../../ui/cards/server-html'
import { NetworkImageView } from '../../ui/pictures/network-image-view'
import { Fact, Facts } from './facts'
import { getOwnPicture } from './own-picture'

/**
 * An empty displayAmount gives way to amount: with '' and '500', the row shows 500. Either one is
 * drawn through ServerHtml, so it may carry markup.
 */
const AmountRow = ({ payment, config }: PaymentDetails) => (
  <div class="flex items-center gap-4">
    <NetworkImageView
      imageUrl={config.amountPaidIcon}
      width={52}
      height={52}
      isCircular
      placeholder={
        <span class="flex items-center justify-center bg-green-soft text-green-dark">
          <IndianRupee size={24} />
        </span>
      }
    />
    <div class="min-w-0 flex-1">
      <p class="body2_14ptRegular text-ink-soft">{getString('paymentDetailsPaymentAmount')}</p>
      <ServerHtml html={payment.displayAmount || payment.amount} class="h4_20ptBold text-ink" />
    </div>
  </div>
)

/** How much was paid, below a band in the colour and words of the back end that says how the payment stands. */
export const PaymentStatusAndAmountCard = ({ payment, config }: PaymentDetails) => {
  const { paymentStatus, date } = payment
  // An empty string stands for no colour. The text then turns dark on bg-white, and the style gets
  // undefined so that no inline colour covers that class.
  const color = toColor(paymentStatus.backgroundColor, '')
  // May yield nothing, and then the icon gets no placeholder.
  const OwnPicture = getOwnPicture(paymentStatus.icon)
  // The two spacings belong together: the band has 4rem of padding below its text (pb-16), and the
  // card is pulled up by 3rem (-mt-12), which leaves 1rem between them.
  return (
    <section class="pb-4">
      <div
        class={`flex items-center gap-4 px-4 pt-4 pb-16 ${color ? 'text-white' : 'bg-white text-ink'}`}
        style={{ backgroundColor: color || undefined }}
      >
        <NetworkImageView
          imageUrl={paymentStatus.icon}
          width={24}
          height={24}
          isCircular
          placeholder={OwnPicture && <OwnPicture size={24} />}
          class="ring-2 ring-white/40"
        />
        <div class="min-w-0 flex-1">
          <p class="subTitle1_16ptBold" data-testid="tvPaymentStatus">
            {paymentStatus.uiName}
          </p>
          <p class="body2_14ptRegular" data-testid="tvPaymentDate">
            {date}
          </p>
        </div>
      </div>
      <div class="relative mx-4 -mt-12 rounded bg-white p-4 shadow-md shadow-shadow">
        <AmountRow payment={payment} config={config} />
      </div>
    </section>
  )
}

/** What a trader has written down of a payment that was made elsewhere. */
export const RecordedPaymentAmountCard = ({ payment, config }: PaymentDetails) => (
  <section class="bg-white pt-4">
    <div class="px-4 pb-4">
      <AmountRow payment={payment} config={config} />
    </div>
    <Facts>
      <Fact label="paymentDetailsPaymentDate" value={payment.date} id="tvPaymentDateRecorded" />
      <Fact
        label="paymentDetailsModeOfPayment"
        value={`${getString('paymentDetailsTxtRecorded')}${payment.recordedPaymentMode}`}
        id="tvPaymentModeRecorded"
      />
    </Facts>
  </section>
)
