import { AppSecretConfig } from '../core/app-secret-config'
import { getMapCheckedString, isJsonMap } from '../core/json-readers'

/** A payment that the back end has opened at the gateway, and who pays it. */
export interface CheckoutOptions {
  /** The operator's, by which the gateway knows him. It comes with each payment. */
  gatewayKey: string
  gatewayOrderId: string
  /** Whole rupees. */
  amount: number
  userName?: string | undefined
  userPhone?: string | undefined
}

export type CheckoutEnd =
  /** The money is taken. The signature proves it to the back end. */
  | { kind: 'paid'; paymentId: string; signature: string }
  /** No money is taken. The reason is as the gateway tells it, "" when the checkout didn't open. */
  | { kind: 'failed'; reason: string }
  /** He went on in a wallet's own app, or left before the gateway could say: the back end may hear of it, or nobody. */
  | { kind: 'untold' }

/** For so long the gateway takes money. */
export const checkoutSeconds = 180

const timeToOpen = 20_000
const timeToCancel = 10_000

/** The gateway's reason where the trader has ended it himself. */
export const cancelReason = 'Payment Cancelled'

/** What the gateway wants to know; a missing name or number is left out. */
const gatewayOptions = ({ gatewayKey, gatewayOrderId, amount, userName, userPhone }: CheckoutOptions) => ({
  key: gatewayKey,
  amount: String(amount * 100),
  currency: 'INR',
  order_id: gatewayOrderId,
  description: 'Zorvi Payments',
  timeout: checkoutSeconds,
  prefill: {
    ...(userPhone && { contact: userPhone }),
    email: AppSecretConfig.values.paymentsEmail,
    ...(userName && { name: userName }),
  },
})

function readEnd(message: unknown): CheckoutEnd | undefined {
  if (!isJsonMap(message)) return undefined
  const text = (key: string) => getMapCheckedString(message, key)
  switch (message.event) {
    case 'payment.success':
      return { kind: 'paid', paymentId: text('payment_id'), signature: text('signature') }
    case 'payment.error':
      return { kind: 'failed', reason: text('reason') }
    case 'payment.external_wallet':
      return { kind: 'untold' }
    default:
      return undefined
  }
}

/** To a page of our own, which runs in its frame as nobody's, only "*" gets through. */
function originOf(address: string) {
  const { origin } = new URL(address, location.href)
  return origin === location.origin ? '*' : origin
}

/**
 * One checkout in a frame. Its page says "checkout.ready", is told what is to be paid, and says how that ended. Only the
 * first end counts.
 */
export class Checkout {
  static readonly address = AppSecretConfig.values.checkoutUrl
  readonly end: Promise<CheckoutEnd>
  private finish!: (end: CheckoutEnd) => void
  private hasBegun = false
  private readonly timers: ReturnType<typeof setTimeout>[] = []

  constructor(
    private readonly options: CheckoutOptions,
    private readonly findPage: () => Pick<Window, 'postMessage'> | null | undefined,
  ) {
    this.end = new Promise((resolve) => {
      this.finish = resolve
    })
    void this.end.then(this.stop)
    addEventListener('message', this.hear)
    this.finishIn(timeToOpen, () => (this.hasBegun ? undefined : { kind: 'failed', reason: '' }))
    // A phone stops the clock while he pays in another app: on his return the page may still have something to say.
    this.timers.push(setTimeout(this.cancel, (checkoutSeconds + 30) * 1000))
  }

  /** Asks the page to end it. It may be too late for that: then the page says how it went. */
  readonly cancel = () => {
    if (!this.hasBegun) return this.finish({ kind: 'failed', reason: cancelReason })
    this.tell({ event: 'checkout.cancel' })
    this.finishIn(timeToCancel, () => ({ kind: 'untold' }))
  }

  /** Hears no more of it. */
  readonly stop = () => {
    removeEventListener('message', this.hear)
    this.timers.forEach(clearTimeout)
  }

  private finishIn(time: number, getEnd: () => CheckoutEnd | undefined) {
    const end = () => {
      const it = getEnd()
      if (it) this.finish(it)
    }
    this.timers.push(setTimeout(end, time))
  }

  private tell(message: object) {
    this.findPage()?.postMessage(message, originOf(Checkout.address))
  }

  /** Its frame may have moved on to another's page. */
  private readonly hear = ({ source, origin, data }: MessageEvent) => {
    if (!source || source !== this.findPage() || !['*', origin].includes(originOf(Checkout.address))) return
    if (isJsonMap(data) && data.event === 'checkout.ready') {
      this.hasBegun = true
      this.tell({ event: 'checkout.open', options: gatewayOptions(this.options) })
    }
    const end = readEnd(data)
    if (end) this.finish(end)
  }
}
