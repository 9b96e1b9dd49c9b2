import { effect, untracked } from '@preact/signals'
import { settleCheckout } from '../../backend/payments/checkout-settlement'
import { type OpenedCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { standingTexts } from '../../backend/payments/payment-news'
import { showChange } from '../../core/loading/changes'
import { isFormOpen } from '../../navigation/home-intents'
import { type Page, pageStack } from '../../navigation/page-stack'
import { isAtPayment } from '../../navigation/payment-intents'
import { getString } from '../../texts/localization'
import { openNotice } from '../../ui/overlays/notice-dialog'

/** What he was last told of each checkout. */
const dialogs = new Map<string, Page<true>>()

/**
 * True once he has said that he knows. A stray tap doesn't take it away, back and whatever page opens above it only for
 * now; newer news of the same checkout takes its place.
 */
function tell({ paymentId, amount }: OpenedCheckout, news: keyof typeof standingTexts) {
  const former = dialogs.get(paymentId)
  const dialog = openNotice(amount, standingTexts[news].map((key) => getString(key)).join(' '))
  dialogs.set(paymentId, dialog)
  former?.close()
  const stop = effect(() => {
    if (pageStack.isCovered(dialog)) untracked(dialog.close)
  })
  void dialog.closed.then(stop)
  return dialog.closed
}

/** What he is being told just now, and money on its way of which he was told: once in a run is enough. */
const told = new Set<string>()

async function settle(checkout: OpenedCheckout) {
  const { paymentId } = checkout
  const standing = checkout.lastWord ?? (await settleCheckout(checkout))
  const kept = openedCheckouts.all().find((one) => one.paymentId === paymentId)
  if (!kept || (kept.isFailureRead && !kept.lastWord)) return
  const news = kept.lastWord ?? standing
  if (!news || news === 'untold' || news === 'unclear' || told.has(paymentId + news)) return
  // On the page of a payment he reads it there, and here once he is back. Nothing comes over what he fills in.
  if (isAtPayment() || isFormOpen()) return
  told.add(paymentId + news)
  if (news === 'paid') showChange()
  const isRead = await tell(checkout, news)
  if (!isRead) told.delete(paymentId + news)
  else if (news !== 'taken') openedCheckouts.forget(checkout)
}

/** Says how the checkouts have ended of which he doesn't know it, as far as that is known. */
export const settleLeft = () => Promise.all(openedCheckouts.all().map(settle))
