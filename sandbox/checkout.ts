/*
 * The payment gateway, under /services/gateway, and its own page for the app's frame, /pages/checkout.
 *
 * POST checkout         {key, amount, order_id, …}: the options. {"outcome": "", "texts"}; a rule may answer with "pay",
 *                       "fail", "cancel" or "wallet", and the page ends at once in that way instead of waiting for a tap
 * POST checkout/pay     {order_id}: takes the money, once. {"payment_id", "signature"}
 * POST checkout/wallet  {order_id}: a wallet pays, and a few seconds later the gateway itself tells the back end
 */

import { createHmac, randomBytes, randomUUID, timingSafeEqual } from 'node:crypto'
import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { HTTPException } from 'hono/http-exception'
import { getMapCheckedString, parseJsonMap } from '../src/core/json-readers'
import type { Environment, SandboxContext } from './environment'
import type { Language } from './service'
import { kept, type World } from './world/world'

/** By it the gateway knows the operator. */
export const merchantKey = 'key_sandbox'

interface GatewayOrder {
  id: string
  paise: string
  openedAt: number
  /** Nothing until money was taken. */
  paymentId?: string
  /** The payer's. */
  language: Language
  tellBackEnd: () => void
}

const gatewayOrders = kept(() => new Map<string, GatewayOrder>())

/** What the page says: on its buttons, and of a payment that fails. */
const texts = {
  en: {
    pay: 'Pay',
    wallet: 'Pay with a wallet',
    fail: 'Let the bank decline it',
    cancel: 'Cancel',
    declined: 'The bank has declined the payment',
    late: 'The time for this payment is over',
  },
  hi: {
    pay: 'पेमेंट करें',
    wallet: 'वॉलेट से पेमेंट करें',
    fail: 'बैंक से मना करवाएँ',
    cancel: 'रद्द करें',
    declined: 'बैंक ने पेमेंट से मना कर दिया',
    late: 'इस पेमेंट का समय खत्म हो गया',
  },
} satisfies Record<Language, object>

const timeToPay = 200_000
const walletPause = 5000

/** The back end opens a payment. A wallet's money is told to it by the gateway, any other by the app. */
export function openGatewayOrder(world: World, order: Pick<GatewayOrder, 'paise' | 'language' | 'tellBackEnd'>) {
  const id = `order_${randomUUID().slice(0, 8)}`
  gatewayOrders(world).set(id, { ...order, id, openedAt: Date.now() })
  return id
}

const secret = randomBytes(32)
const sign = (orderId: string, paymentId: string) =>
  createHmac('sha256', secret).update(`${orderId}|${paymentId}`).digest('hex')

/** Whether the gateway itself says that this order was paid. */
export function isSigned(orderId: string, paymentId: string, signature: string) {
  const expected = Buffer.from(sign(orderId, paymentId))
  const given = Buffer.from(signature)
  return given.length === expected.length && timingSafeEqual(given, expected)
}

async function orderAsked(c: SandboxContext) {
  const options = parseJsonMap(await c.req.text())
  const order = gatewayOrders(c.var.world).get(getMapCheckedString(options, 'order_id'))
  if (!order) throw new HTTPException(404, { message: 'There is no such payment' })
  return { order, options }
}

function takeMoney(order: GatewayOrder) {
  const isLate = order.openedAt + timeToPay < Date.now()
  if (isLate && !order.paymentId) throw new HTTPException(400, { message: texts[order.language].late })
  order.paymentId ??= `pay_${randomUUID().slice(0, 8)}`
  return { payment_id: order.paymentId, signature: sign(order.id, order.paymentId) }
}

export const gateway = new Hono<Environment>()

gateway.post('/checkout', async (c) => {
  const { order, options } = await orderAsked(c)
  const isMeant = getMapCheckedString(options, 'key') === merchantKey
  if (!isMeant || getMapCheckedString(options, 'amount') !== order.paise)
    throw new HTTPException(400, { message: 'This payment was opened otherwise' })
  return c.json({ outcome: '', texts: texts[order.language] })
})

gateway.post('/checkout/pay', async (c) => c.json(takeMoney((await orderAsked(c)).order)))

gateway.post('/checkout/wallet', async (c) => {
  const { order } = await orderAsked(c)
  takeMoney(order)
  const telling = setTimeout(order.tellBackEnd, walletPause)
  c.var.world.ending.addEventListener('abort', () => clearTimeout(telling))
  return c.json({})
})

/** What runs in the page. It speaks with the app that shows it, and with the gateway. */
const script = `
  const buttons = document.querySelectorAll('button')
  const tell = (message) => parent.postMessage(message, '*')
  const end = (event, more) => tell({ event, ...more })
  const fail = (description) => end('payment.error', { reason: JSON.stringify({ error: { description } }) })
  let options, isPaying = false, texts = ${JSON.stringify(texts.en)}

  async function ask(path) {
    const reply = await fetch('/services/gateway/' + path, { method: 'POST', body: JSON.stringify(options) })
    return { isDone: reply.ok, ...(await reply.json()) }
  }

  /** Nobody is told an end before the gateway has said whether the money is taken. */
  async function pay() {
    isPaying = true
    const answer = await ask('checkout/pay').catch(() => undefined)
    if (!answer) return setTimeout(pay, 1000)
    if (answer.isDone) end('payment.success', { payment_id: answer.payment_id, signature: answer.signature })
    else fail(answer.ui_message)
  }

  const ways = {
    pay,
    fail: () => fail(texts.declined),
    cancel: () => end('payment.error', { reason: 'Payment Cancelled' }),
    wallet: () => ask('checkout/wallet').then(() => end('payment.external_wallet'), () => {}),
  }
  const take = (way) => isPaying || ways[way]?.()

  addEventListener('message', async ({ source, data }) => {
    if (source !== parent) return
    if (data.event === 'checkout.cancel') take('cancel')
    if (data.event !== 'checkout.open') return
    options = data.options
    document.querySelector('h1').textContent = '₹' + (options.amount / 100).toLocaleString('en-IN')
    document.querySelector('p').textContent = [options.description, options.prefill.name].filter(Boolean).join(' · ')
    setTimeout(() => isPaying || fail(texts.late), options.timeout * 1000)
    const answer = await ask('checkout').catch(() => ({ isDone: true }))
    if (!answer.isDone) return fail(answer.ui_message)
    texts = answer.texts ?? texts
    for (const button of buttons) button.textContent = texts[button.dataset.testid]
    document.querySelector('main').hidden = false
    take(answer.outcome)
  })
  for (const button of buttons) button.onclick = () => take(button.dataset.testid)
  tell({ event: 'checkout.ready' })
`

export const checkoutPage = new Hono<Environment>()

checkoutPage.get('/', (c) =>
  c.html(html`<!doctype html>
<html lang="en">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>Checkout</title>
  <style>
    body { margin: 0; padding: 2rem 1rem; font: 1rem/1.5 Roboto, "Noto Sans", sans-serif; color: #0f0f0f; text-align: center }
    h1 { margin: 0; font-size: 2rem }
    p { margin: 0 0 2rem; color: #52575c }
    button { display: block; width: 100%; margin: .75rem 0; padding: .75rem; border: 1px solid #cacccf; border-radius: 4px; background: #fff; font: inherit }
    button:first-child { border-color: #247bc7; background: #247bc7; color: #fff }
  </style>
  <h1>…</h1>
  <p></p>
  <main hidden>
    <button data-testid="pay"></button>
    <button data-testid="wallet"></button>
    <button data-testid="fail"></button>
    <button data-testid="cancel"></button>
  </main>
  <script>${raw(script)}</script>
</html>`),
)
