/*
 * Draws the papers of the demo's orders, payments, truck bookings and traders as SVG pictures when
 * their address is asked for. The route takes a kind and an id from the file name, the matching
 * entry of papers gathers the facts from the world into a Slip, and draw sets any Slip in the same
 * layout. A paper whose record is missing comes back as undefined, which the route answers with a
 * 404. Nothing is stored, so a picture shows the world as it is at that request.
 */
import { Hono } from 'hono'
import { html } from 'hono/html'
import { displayDateOrder } from '../src/core/dates'
import { getFormattedAmount, getFormattedAmountWithRupeeSymbol } from '../src/core/money'
import type { Environment } from './environment'
import { commodityWithId } from './world/commodities'
import { dayOf } from './world/days'
import { placeWithId } from './world/places'
import { type SlipKind, slipAddress } from './world/slip-address'
import { numberPlate } from './world/trucks'
import type { World } from './world/world'

interface Slip {
  /** Printed at the top: whose paper it is, and what. */
  owner: string
  title: string
  /** yyyy-MM-dd */
  date: string
  /**
   * There is room for four: draw puts them at heights 176, 210, 244 and 278, each 8 above a ruled
   * line of the paper. A fifth would have no line and would crowd the sum.
   */
  lines: [label: string, value: string][]
  /**
   * The last row, in larger letters. It holds whatever matters most on the paper, which may be a
   * number plate or a name and not only an amount.
   */
  sum: [label: string, value: string]
  isYellow?: boolean
}

/** An empty truck of this size, in kilograms. */
const emptyTruck = 3200

const kilograms = (weight: number) => `${getFormattedAmount(weight)} kg`

function factsOfOrder(world: World, id: string) {
  // The id comes out of an address as text, so the order's own id is turned into text for the
  // comparison.
  const order = world.orders.find((one) => String(one.id) === id)
  // The 0 and the empty text only let the lookups run without an order. The chain at the end
  // starts with the order, so nothing found by them is used then.
  const goods = commodityWithId(order?.commodityId ?? 0)
  const buyer = world.traderWithId(order?.caId ?? '')
  return order && goods && buyer && { order, goods: goods.en, owner: buyer.businessName }
}

/** What a paper says, by the id of what it goes with. */
const papers = {
  weighing: (world, id) => {
    const facts = factsOfOrder(world, id)
    if (!facts) return undefined
    const { order, goods, owner } = facts
    // Quantities are in quintals of 100 kg. An order of 25 quintals weighs 2500 kg net, and the
    // full truck 2500 + 3200 = 5700 kg.
    const net = order.quantity * 100
    const lines: Slip['lines'] = [
      ['Full truck', kilograms(net + emptyTruck)],
      ['Empty truck', kilograms(emptyTruck)],
    ]
    return { owner, title: 'Weighing slip', date: order.date, lines, sum: [goods, kilograms(net)], isYellow: true }
  },
  bill: (world, id) => {
    const facts = factsOfOrder(world, id)
    if (!facts) return undefined
    const { order, goods, owner } = facts
    // The rate isn't stored but worked out from the total: 50000 rupees for 25 quintals print as
    // 2000 per quintal.
    const lines: Slip['lines'] = [
      [goods, `${order.quantity} quintal`],
      ['Rate', `${getFormattedAmountWithRupeeSymbol(order.amount / order.quantity)} / quintal`],
    ]
    const sum: Slip['sum'] = ['Total', getFormattedAmountWithRupeeSymbol(order.amount)]
    return { owner, title: 'Commission agent', date: order.date, lines, sum }
  },
  receipt: (world, id) => {
    // A payment's id is a text already, so it is compared as it stands, unlike those of orders and
    // bookings.
    const payment = world.payments.find((one) => one.id === id)
    const [buyer, supplier] = [world.traderWithId(payment?.caId ?? ''), world.traderWithId(payment?.laId ?? '')]
    if (!payment || !buyer || !supplier) return undefined
    const lines: Slip['lines'] = [
      ['From', buyer.name],
      ['By', { cash: 'cash', bank: 'bank transfer', upi: 'UPI', cheque: 'cheque', zorvi: 'credit' }[payment.mode]],
    ]
    const sum: Slip['sum'] = ['Received', getFormattedAmountWithRupeeSymbol(payment.amount)]
    // The supplier received the money, so the receipt carries the supplier's business at the top
    // and the buyer under 'From'.
    return { owner: supplier.businessName, title: 'Money receipt', date: payment.date, lines, sum, isYellow: true }
  },
  transport: (world, id) => {
    const booking = world.truckBookings.find((one) => String(one.id) === id)
    if (!booking) return undefined
    // A place that isn't found leaves its row blank and doesn't hold back the paper.
    const nameOf = (placeId: string) => placeWithId(placeId)?.city.en ?? ''
    const lines: Slip['lines'] = [
      ['From', nameOf(booking.sourceId)],
      ['To', nameOf(booking.targetId)],
      ['Goods', commodityWithId(booking.commodityId)?.en ?? ''],
    ]
    // The plate is made from the booking's id, as in the booking's own document, so the paper and
    // the app show the same truck.
    const sum: Slip['sum'] = ['Truck', numberPlate(booking.id)]
    return { owner: 'Bharat Road Lines', title: 'Transport paper', date: booking.dispatchDate, lines, sum }
  },
  identity: (world, id) => {
    const trader = world.traderWithId(id)
    if (!trader) return undefined
    const lines: Slip['lines'] = [
      ['Business', trader.businessName],
      ['Town', placeWithId(trader.placeId)?.city.en ?? ''],
    ]
    return { owner: 'Specimen', title: 'Identity', date: dayOf(trader.joinedAt), lines, sum: ['Name', trader.name] }
  },
} satisfies Record<SlipKind, (world: World, id: string) => Slip | undefined>

/** Printed letters are about so wide, for each unit of their size. */
const letterWidth = 0.66

/**
 * The owner's name shrinks to fit a width of 210. Up to 18 letters it keeps size 17; with 30
 * letters it gets 210 / (30 * 0.66), about 10.6.
 */
function draw({ owner, title, date, lines, sum, isYellow }: Slip) {
  const [paper, ink, angle] = isYellow ? ['#fff6dd', '#a33', -3] : ['#fff', '#2c6e49', 2]
  // The label starts at the left edge and the value ends at the right one, so long texts grow
  // towards each other. The html tag escapes both, which keeps a name with & or < from breaking
  // the SVG; finished rows aren't escaped again when draw inserts them.
  const row = ([label, value]: [string, string], y: number, size: number) => html`
    <text x="54" y="${y}" font-size="${size}">${label}</text>
    <text x="258" y="${y}" font-size="${size}" text-anchor="end">${value}</text>`
  return html`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 314 400">
  <path fill="#8a6748" d="M0 0h314v400H0z"/>
  <path stroke="#7a5a3e" stroke-width="3" d="M0 70h314M0 205h314M0 330h314"/>
  <g transform="rotate(${angle} 157 200)">
    <path fill="#00000033" d="M36 38h250v340H36z"/>
    <path fill="${paper}" d="M30 30h250v340H30z"/>
    <path fill="none" stroke="${ink}" stroke-width="2" d="M42 42h226v316H42zM42 112h226"/>
    <path stroke="${ink}" stroke-opacity=".25" d="M44 150h222M44 184h222M44 218h222M44 252h222M44 286h222"/>
    <g fill="${ink}" font-family="sans-serif" font-weight="700" text-anchor="middle">
      <text x="155" y="74" font-size="${Math.min(17, 210 / (owner.length * letterWidth))}">${owner.toUpperCase()}</text>
      <text x="155" y="98" font-size="13">${title}</text>
    </g>
    <g fill="#26406e" font-family="cursive" font-style="italic">
      ${row(['Date', displayDateOrder(date)], 142, 16)}
      ${lines.map((line, index) => row(line, 176 + index * 34, 16))}
      ${row(sum, 328, 20)}
    </g>
  </g>
</svg>`
}

/** Photos of the papers that go with the demo's goods and money. */
export const slips = new Hono<Environment>()

slips.get('/:name', async (c) => {
  // A name such as 'bill-12-x' gives the kind 'bill' and the id '12'. When the pattern doesn't
  // match, both stay empty and the kind check below fails.
  const [, kind = '', id = ''] = /^([a-z]+)-(\d+)-/.exec(c.req.param('name')) ?? []
  // Object.hasOwn keeps inherited names such as 'constructor' from passing as a kind, and it has
  // to come before the cast to SlipKind. The whole name must then equal the end of the address
  // that slipAddress gives, so a right kind and id with another ending are still not found.
  const isOurs = Object.hasOwn(papers, kind) && slipAddress(kind as SlipKind, id).endsWith(`/${c.req.param('name')}`)
  const slip = isOurs && papers[kind as SlipKind](c.var.world, id)
  if (!slip) return c.notFound()
  // Hono's html may give a promise in place of a text, hence the await before String.
  return c.body(String(await draw(slip)), 200, { 'content-type': 'image/svg+xml', 'x-content-type-options': 'nosniff' })
})
