/*
 * Draws the part of an order page that offers the way out of it, as an explanation above one red
 * button. The wording follows from getWayBack and from the role of the user, while the withdrawal
 * itself and the isBusy flag belong to the caller, who is reached through onTap.
 */
import { ReceiptIndianRupee } from 'lucide-preact'
import type { Order } from '../../backend/orders/order'
import { getWayBack } from '../../backend/orders/order-withdrawal'
import { getUserRoleEnum } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { ProgressRing } from '../../ui/overlays/progress-bar'

interface Props {
  order: Order
  /**
   * While it is true, the button carries a ring and is disabled, so that the request isn't started
   * twice.
   */
  isBusy: boolean
  onTap: () => unknown
}

/** Nobody has paid yet: the order can still be cancelled or rejected. */
export const WithdrawalSection = ({ order, isBusy, onTap }: Props) => {
  // Whatever isn't 'cancelled' gets the reject texts, so the caller must draw this section only
  // where a way back exists.
  const isCancel = getWayBack(order) === 'cancelled'
  const rejectLabel = getUserRoleEnum() === 'ca' ? 'rejectThisOrderLabel' : 'rejectThisOrderBuyerLabel'
  return (
    <section class="flex flex-col items-center gap-4 px-4 pt-4 pb-6 text-center">
      <ReceiptIndianRupee size={40} strokeWidth={1.25} class="text-ink-soft" />
      <p class="body2_14ptRegular text-balance text-ink-soft">
        {getString(isCancel ? 'cancelThisOrderLabel' : rejectLabel)}
      </p>
      <SecondaryButton
        id="withdraw_order"
        size="medium"
        title={getString(isCancel ? 'cancelThisOrder' : 'rejectThisOrder')}
        icon={isBusy && <ProgressRing class="size-5 border-2" />}
        isEnabled={!isBusy}
        onTap={onTap}
        class="rounded-full! border border-red text-red"
      />
    </section>
  )
}
