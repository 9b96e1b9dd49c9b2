/*
 * Serves payment receipts as PDF documents that are drawn anew for each request. The address
 * handed to the app and the lookup in the route both go through the same naming function, so the
 * two must stay in step. A request finds its payment by name, gathers the payment's facts as label
 * and value pairs, and lays them out on one paper.
 */
import { createHmac } from 'node:crypto'
import { Hono } from 'hono'
import { displayDateOrder } from '../src/core/dates'
import { getFormattedAmountWithRupeeSymbol } from '../src/core/money'
import type { Environment } from './environment'
import { Paper } from './paper'
import { gatewayKey } from './settings'
import type { Payment, World } from './world/world'

/**
 * The name is a keyed hash of the payment id, so the same id and key give the same name each time;
 * another key would break the addresses already handed out.
 */
const nameOf = ({ id }: Payment) => `${createHmac('sha256', gatewayKey).update(id).digest('hex').slice(0, 32)}.pdf`

/** A receipt lies where nobody finds it without its address. What was only recorded has none, nor money on its way. */
export const receiptAddress = (payment: Payment) =>
  payment.type === 'record' || payment.state === 'in_progress' ? '' : `/pages/receipts/${nameOf(payment)}`

function factsOf(world: World, payment: Payment): [label: string, value: string][] {
  const nameOfTrader = (id: string) => {
    const trader = world.traderWithId(id)
    return trader ? `${trader.name}, ${trader.businessName}` : 'Zorvi'
  }
  // Without a matching order the row is left out, and the later rows move up because they are
  // placed by index.
  const order = world.orders.find(({ id }) => id === payment.orderId)
  return [
    ['Payment', payment.displayId],
    ['Date', displayDateOrder(payment.date)],
    ['Paid by', nameOfTrader(payment.caId)],
    ['Paid to', nameOfTrader(payment.laId)],
    ...(order ? [['Order', `#${order.id}`] satisfies [string, string]] : []),
    ...(payment.state === 'refunded' ? [['Refunded to', nameOfTrader(payment.caId)] satisfies [string, string]] : []),
    ['Amount', getFormattedAmountWithRupeeSymbol(payment.amount)],
  ]
}

function drawReceipt(world: World, payment: Payment) {
  const paper = new Paper(`Payment ${payment.displayId}`, 'Payment receipt')
  const [x, width] = [36, paper.width - 72]
  factsOf(world, payment).forEach(([label, value], index) => {
    // Rows lie 44 apart: index 2 has its label at 188 and its value at 202.
    const y = 100 + index * 44
    paper.write(label, { x, y, width, color: '#52575c' })
    paper.write(value, { x, y: y + 14, width, size: 14 })
  })
  return paper.finish()
}

/** The operator's receipts, written when they are asked for. */
export const receipts = new Hono<Environment>()

receipts.get('/:name', async (c) => {
  const { world } = c.var
  // A payment without a receipt address is passed over, so even its correctly computed name gives
  // 404.
  const payment = world.payments.find((one) => receiptAddress(one) && nameOf(one) === c.req.param('name'))
  if (!payment) return c.notFound()
  return c.body(await drawReceipt(world, payment), 200, { 'content-type': 'application/pdf' })
})
