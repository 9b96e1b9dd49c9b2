import { createHmac } from 'node:crypto'
import { Hono } from 'hono'
import PdfDocument from 'pdfkit'
import { displayDateOrder } from '../src/core/dates'
import { getFormattedAmount } from '../src/core/money'
import type { Environment } from './environment'
import { gatewayKey } from './settings'
import type { Payment, World } from './world/world'

const nameOf = ({ id }: Payment) => `${createHmac('sha256', gatewayKey).update(id).digest('hex').slice(0, 32)}.pdf`

/** A receipt lies where nobody finds it without its address. What was only recorded has none, nor money on its way. */
export const receiptAddress = (payment: Payment) =>
  payment.type === 'record' || payment.state === 'in_progress' ? '' : `/pages/receipts/${nameOf(payment)}`

/** The fonts that every PDF reader brings know Latin letters alone. */
const inLatin = (text: string) => text.replace(/[^\x20-\xff]/g, '').trim() || '-'

function factsOf(world: World, payment: Payment): [label: string, value: string][] {
  const nameOfTrader = (id: string) => {
    const trader = world.traderWithId(id)
    return trader ? `${trader.name}, ${trader.businessName}` : 'Zorvi'
  }
  const order = world.orders.find(({ id }) => id === payment.orderId)
  return [
    ['Payment', payment.displayId],
    ['Date', displayDateOrder(payment.date)],
    ['Paid by', nameOfTrader(payment.caId)],
    ['Paid to', nameOfTrader(payment.laId)],
    ...(order ? [['Order', `#${order.id}`] satisfies [string, string]] : []),
    ...(payment.state === 'refunded' ? [['Refunded to', nameOfTrader(payment.caId)] satisfies [string, string]] : []),
    ['Amount', `Rs. ${getFormattedAmount(payment.amount)}`],
  ]
}

async function drawReceipt(world: World, payment: Payment) {
  const page = new PdfDocument({ size: 'A5', margin: 36, info: { Title: `Payment ${payment.displayId}` } })
  page.rect(0, 0, page.page.width, 72).fill('#198548')
  page.fill('#ffffff').fontSize(20).text('Zorvi', 36, 16)
  page.fontSize(12).text('Payment receipt', 36, 42)
  factsOf(world, payment).forEach(([label, value], index) => {
    const top = 100 + index * 44
    page.fill('#52575c').fontSize(10).text(label, 36, top)
    page
      .fill('#0f0f0f')
      .fontSize(14)
      .text(inLatin(value), 36, top + 13)
  })
  page.end()
  const chunks: Uint8Array[] = []
  for await (const chunk of page) chunks.push(chunk as Uint8Array)
  return Buffer.concat(chunks)
}

/** The operator's receipts, written when they are asked for. */
export const receipts = new Hono<Environment>()

receipts.get('/:name', async (c) => {
  const { world } = c.var
  const payment = world.payments.find((one) => receiptAddress(one) && nameOf(one) === c.req.param('name'))
  if (!payment) return c.notFound()
  return c.body(new Uint8Array(await drawReceipt(world, payment)), 200, { 'content-type': 'application/pdf' })
})
