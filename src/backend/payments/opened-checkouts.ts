import { AppPreferences } from '../../core/app-preferences'
import { holdBack } from '../../core/back-hold'
import { whenInForeground } from '../../core/foreground'
import { isJsonMap, type JsonMap } from '../../core/json-readers'
import { lastingRecords } from '../../core/lasting-records'
import { currentSession } from '../../core/session'
import type { CheckoutEnd } from '../../platform/payment-gateway'

/** What the back end says of a checkout in the end. */
export type LastWord = 'paid' | 'failed'

/** A checkout of the gateway that has been opened, until the trader knows how it ended. */
export interface OpenedCheckout {
  /** As the back end calls the payment. */
  readonly paymentId: string
  readonly gatewayOrderId: string
  readonly traderId: string
  /** Nothing where a buyer pays credit back. */
  readonly orderId?: string | undefined
  /** Whole rupees. */
  readonly amount: number
  /** So many payments that look the same, and had no id, were there before it. Absent where nobody knows. */
  readonly alikeBefore?: number | undefined
  /** By the phone's clock. */
  readonly openedAt: number
  /** Under this key the end is reported, however often. */
  readonly key: string
  /** What the gateway has said. */
  readonly end?: CheckoutEnd
  /** How it ended, as the back end says. From then on it is kept only until the trader has read that. */
  readonly lastWord?: LastWord
  /** The trader has read that it failed. From then on it is kept only until the back end knows that too. */
  readonly isFailureRead?: boolean
}

type EndedCheckout = OpenedCheckout & { readonly lastWord: LastWord }

const isOpenedCheckout = (value: unknown): value is OpenedCheckout =>
  isJsonMap(value) && typeof value.paymentId === 'string' && typeof value.key === 'string'

const records = lastingRecords.openedCheckouts

const getKept = ({ traderId, paymentId }: OpenedCheckout) => {
  const kept = records.read(traderId)[paymentId]
  return isOpenedCheckout(kept) ? kept : undefined
}

/** The checkouts on this phone, each kept from before its page opens: whatever happens, nobody pays twice. */
export const openedCheckouts = {
  all: (): readonly OpenedCheckout[] => Object.values(records.read()).filter(isOpenedCheckout),

  /** Those that may have cost money: for one order, or without `orderId` to pay credit back. */
  inDoubt: (orderId?: string) =>
    openedCheckouts.all().filter((one) => one.orderId === orderId && !one.lastWord && one.end?.kind !== 'failed'),

  /** Those that have ended without his knowing how: for one order, or without `orderId` to pay credit back. */
  unread: (orderId?: string) =>
    openedCheckouts.all().filter((one): one is EndedCheckout => one.orderId === orderId && !!one.lastWord),

  /** Whether he has paid for an order by one of them, and hasn't read that yet. */
  havePaid: (orderId: string) => openedCheckouts.unread(orderId).some(({ lastWord }) => lastWord === 'paid'),

  /** The gateway may tell the end when the trader has signed out already: it is kept among his own all the same. */
  keep(checkout: OpenedCheckout) {
    const { traderId, paymentId } = checkout
    records.write({ ...records.read(traderId), [paymentId]: checkout as unknown as JsonMap }, traderId)
  },

  /** Call it before the page of the gateway opens. False where the session has ended meanwhile: then it must not open. */
  async begin(checkout: OpenedCheckout) {
    const session = currentSession()
    openedCheckouts.keep(checkout)
    await holdBack(records.untilSafe())
    if (session.isOver) openedCheckouts.drop(checkout)
    return !session.isOver
  },

  /** Wait for it before the back end is told how a checkout has ended: nobody else on the phone knows that. */
  untilSafe: records.untilSafe,

  /** Keeps what the gateway's page says as it closes. Another window may know already that the payment was made. */
  end(checkout: OpenedCheckout, end: CheckoutEnd): OpenedCheckout {
    const isKnownAsPaid = end.kind !== 'paid' && getKept(checkout)?.lastWord === 'paid'
    const ended: OpenedCheckout = { ...checkout, end, ...(isKnownAsPaid && { lastWord: 'paid' }) }
    openedCheckouts.keep(ended)
    return ended
  },

  /** Notes how a checkout ended: it keeps nobody from paying any more. What he has been told stays forgotten. */
  conclude(checkout: OpenedCheckout, lastWord: LastWord) {
    const kept = getKept(checkout)
    if (kept?.isFailureRead && lastWord === 'failed') openedCheckouts.drop(kept)
    else if (kept) openedCheckouts.keep({ ...kept, lastWord })
  },

  /** Nothing is left to be found out or told of it. */
  drop({ traderId, paymentId }: OpenedCheckout) {
    const { [paymentId]: _, ...others } = records.read(traderId)
    records.write(others, traderId)
  },

  /**
   * Call it when the trader is told how a checkout has ended. It is kept until he is back in the app and signed in, since
   * he can't have read it before; a failure also until the back end knows of it.
   */
  forget(checkout: OpenedCheckout) {
    whenInForeground(() => {
      const kept = checkout.traderId === AppPreferences.userId && getKept(checkout)
      if (!kept) return
      if (kept.lastWord) openedCheckouts.drop(kept)
      else openedCheckouts.keep({ ...kept, isFailureRead: true })
    })
  },
}

export const newCheckout = (
  payment: Pick<OpenedCheckout, 'paymentId' | 'gatewayOrderId' | 'orderId' | 'amount' | 'alikeBefore'>,
): OpenedCheckout => ({
  ...payment,
  traderId: AppPreferences.userId,
  openedAt: Date.now(),
  key: crypto.randomUUID(),
})
