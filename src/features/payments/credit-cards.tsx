import type { PaymentDetails } from '../../backend/payments/payment-graph-repo'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { getString } from '../../texts/localization'
import { NetworkImageView } from '../../ui/pictures/network-image-view'
import { ZorviMark } from '../../ui/pictures/zorvi-mark'
import { SectionTitle } from './detail-actions'
import { Fact, Facts } from './facts'

/** Stands at the head of a payment by which used credit was paid back: the other side is the operator. */
export const PayByZorviCard = ({ config }: Pick<PaymentDetails, 'config'>) => (
  <section class="flex items-center gap-4 bg-white p-4">
    <NetworkImageView
      imageUrl={config.zorviPaybackIcon}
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
  </section>
)

/** How the trader's credit stood after he had paid some of it back. */
export const ZorviCreditDetailsCard = ({ payment: { creditInfo } }: Pick<PaymentDetails, 'payment'>) => (
  <section class="bg-white">
    <SectionTitle title="paymentDetailsZorviCreditDetails" />
    <div class="pt-4">
      <Facts>
        <Fact
          label="paymentDetailsAvailableBalance"
          value={getFormattedAmountWithRupeeSymbol(creditInfo.availableBalance)}
          id="tvTotalZorviBalance"
        />
        <Fact
          label="paymentDetailsPendingBalance"
          value={getFormattedAmountWithRupeeSymbol(creditInfo.pendingBalance)}
          id="tvPendingBalance"
          class="text-red"
        />
      </Facts>
    </div>
  </section>
)
