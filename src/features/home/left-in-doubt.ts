import { orderWishes } from '../../backend/orders/order-creation'
import { paymentWishes } from '../../backend/payments/payment-creation'
import { AppPreferences } from '../../core/app-preferences'
import type { WishBook } from '../../core/once/wishes'
import { type HomeTabName, homeTabWanted } from '../../navigation/home-intents'
import { getString, type TextKey } from '../../texts/localization'
import { openNotice } from '../../ui/overlays/notice-dialog'
import { untilHome } from './until-home'

/** After that he has long looked for it, or written it again. */
const lately = 3_600_000

/**
 * For what was on its way when the phone threw the page away: leads him to where it would stand, and says so once.
 * Written again with another figure, it would be a second one.
 */
export async function tellLeftInDoubt() {
  const since = Math.max(AppPreferences.doubtsReadUntil, Date.now() - lately)

  async function tell<Wish>(
    { getInDoubt, get }: WishBook<Wish>,
    tab: HomeTabName,
    text: TextKey,
    getAmount: (wish: Wish) => string | number,
  ) {
    for (const wish of getInDoubt()) {
      const sentAt = get(wish)?.sentAt ?? 0
      if (sentAt <= since) continue
      await untilHome()
      // He may have read it in a list by then.
      if (!get(wish)?.isInDoubt) continue
      homeTabWanted.emit(tab)
      const isRead = await openNotice(getAmount(wish), getString(text)).closed
      if (isRead) AppPreferences.doubtsReadUntil = Math.max(AppPreferences.doubtsReadUntil, sentAt)
    }
  }

  await tell(orderWishes, 'orders', 'orderMayStandHere', ({ totalAmount }) => totalAmount)
  await tell(paymentWishes.record, 'payments', 'paymentMayStandHere', ({ amount }) => amount)
  await tell(paymentWishes.credit, 'payments', 'paymentMayStandHere', ({ amount }) => amount)
}
