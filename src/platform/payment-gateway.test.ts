/*
 * Plays the gateway's page to a Checkout: messages are dispatched on the window as if its frame
 * had sent them, and what the checkout answers is caught by a false postMessage. The clock is
 * false as well, so that minutes of silence pass at once. Most tests then await the one end that
 * the checkout settles on.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { Checkout, type CheckoutEnd, type CheckoutOptions } from './payment-gateway'

beforeEach(() => {
  vi.useFakeTimers()
  // Vitest runs the function that is returned here after each test.
  return () => vi.useRealTimers()
})

const payment: CheckoutOptions = { gatewayKey: 'key', gatewayOrderId: 'order_1', amount: 1250, userPhone: '9876543210' }

/** A checkout whose page says these things, one after another. */
function begin(...messages: object[]) {
  const page = { postMessage: vi.fn() }
  const checkout = new Checkout(payment, () => page)
  // A real MessageEvent wouldn't take a plain object as its source, so the fields are laid over a
  // bare Event. The source must be the very object that `findPage` returns, or the message is
  // ignored; "null" is the origin that a frame without one of its own reports.
  const say = (data: object, { source = page, origin = 'null' }: { source?: object; origin?: string } = {}) =>
    dispatchEvent(Object.assign(new Event('message'), { data, source, origin }))
  for (const message of messages) say(message)
  return { checkout, page, say }
}

const ready = { event: 'checkout.ready' }
const success = { event: 'payment.success', payment_id: 'pay_1', signature: 'abc' }
const paid: CheckoutEnd = { kind: 'paid', paymentId: 'pay_1', signature: 'abc' }
const cancelled: CheckoutEnd = { kind: 'failed', reason: 'Payment Cancelled' }

test('the gateway is told what is to be paid, in paise, and of the payer what is known', () => {
  const { page, checkout } = begin(ready)
  const [{ options }] = page.postMessage.mock.calls[0]!
  expect(options).toMatchObject({ key: 'key', amount: '125000', currency: 'INR', order_id: 'order_1', timeout: 180 })
  expect(options.prefill).toEqual({ contact: '9876543210', email: expect.stringContaining('@') })
  // This checkout comes to no end, and only an end would otherwise take its listener off the
  // window.
  checkout.stop()
})

// The late error still reaches the checkout, but a promise keeps its first result. In the last
// case the page is asked to cancel after 210,000 ms and gets 10,000 more to answer, which makes
// 220,000.
test.each<[string, object[], (checkout: Checkout) => void, CheckoutEnd]>([
  ['the first end counts', [ready, success, { event: 'payment.error', reason: 'late' }], () => {}, paid],
  ['a wallet is chosen', [ready, { event: 'payment.external_wallet' }], () => {}, { kind: 'untold' }],
  ['the page never opens', [], () => vi.advanceTimersByTime(20_000), { kind: 'failed', reason: '' }],
  ['he goes back before it opens', [], ({ cancel }) => cancel(), cancelled],
  [
    'he goes back while the bank is at work, and nobody answers',
    [ready],
    ({ cancel }) => {
      cancel()
      vi.advanceTimersByTime(10_000)
    },
    { kind: 'untold' },
  ],
  ['it says nothing more', [ready], () => vi.advanceTimersByTime(220_000), { kind: 'untold' }],
])('%s', async (_, messages, act, end) => {
  const { checkout } = begin(...messages)
  act(checkout)
  expect(await checkout.end).toEqual(end)
})

test('whoever was long in his bank’s app is not too late: the page is asked before it is given up', async () => {
  const { checkout, page, say } = begin(ready)
  vi.advanceTimersByTime(210_000)
  expect(page.postMessage).toHaveBeenLastCalledWith({ event: 'checkout.cancel' }, expect.anything())
  say(success)
  expect(await checkout.end).toEqual(paid)
})

test('only its own page is heard, also after back has been pressed', async () => {
  const { checkout, say } = begin(ready)
  // The window is not the page that `findPage` returns, so this one is dropped.
  say({ ...success, payment_id: 'forged' }, { source: window })
  checkout.cancel()
  say(success)
  expect(await checkout.end).toEqual(paid)
})

test('where the gateway has an origin of its own, no other page in its frame is heard', async () => {
  vi.spyOn(Checkout, 'address', 'get').mockReturnValue('https://pay.example.in/checkout')
  // No message is passed here, since `begin` would send it with the origin "null", which is
  // refused once the gateway has its own. All three below share the right source: only the origin
  // tells them apart.
  const { checkout, say } = begin()
  say(ready, { origin: 'https://pay.example.in' })
  say({ ...success, payment_id: 'forged' }, { origin: 'https://bank.example.com' })
  say(success, { origin: 'https://pay.example.in' })
  expect(await checkout.end).toEqual(paid)
})
