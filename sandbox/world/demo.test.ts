// @vitest-environment node
import { expect, test } from 'vitest'
import { dayLength } from '../../src/core/day-length'
import { getFormattedAmount } from '../../src/core/money'
import { createSandbox } from '../sandbox'
import { orderDocument } from '../services/order-documents'
import { placeNamed } from './places'
import { truckBookingsOf } from './trucks'
import { isPayback, World } from './world'

/**
 * Shared by the tests that don't create a sandbox, so whoever changes something in it has to put
 * it back.
 */
const world = new World()
/**
 * Relies on the order of the traders: the buyer comes first, the supplier second.
 */
const [buyer, supplier] = world.traders as [(typeof world.traders)[number], (typeof world.traders)[number]]
const traders = [buyer, supplier]

test('what has been paid for an order and what is due make up its amount', () => {
  for (const order of world.orders) {
    // This guards the split in addPayments: of 32,430 due, a first part takes 60 percent rounded
    // up to 20,000, and the last part has to take exactly the remaining 12,430.
    const { related_payments: payments, unsettled_amount: due } = orderDocument(world, buyer, order)
    const paid = payments.reduce((sum, { amount }) => sum + Number(amount), 0)
    // The id stands on both sides so that a failure names the order.
    expect([order.id, paid + Number(due)]).toEqual([order.id, order.amount])
  }
})

test('no payment reads like a double charge, and none is under way for long', () => {
  const seen = world.payments.map(({ caId, laId, date, type, mode }) => [caId, laId, date, type, mode].join())
  // What is left are the later ones of payments with the same two sides, day, type and mode.
  expect(seen.filter((one, index) => seen.indexOf(one) !== index)).toEqual([])
  const underWay = world.payments.filter(({ state }) => state === 'in_progress')
  // planPayments leaves at most one payment under way per call, in its last round of ways; earlier
  // ones become successful.
  expect(underWay).toHaveLength(2)
  // Such a payment is dated one day back, so two days leave room for the time the test takes.
  expect(underWay.filter(({ createdAt }) => createdAt < Date.now() - 2 * dayLength)).toEqual([])
})

test('money follows its order, goes to an account of its supplier, and credit is used before it is paid back', () => {
  for (const payment of world.payments) {
    const order = world.orders.find(({ id }) => id === payment.orderId)
    // Dates as yyyy-MM-dd compare correctly as text. A payment without an order is compared with
    // the empty text and passes.
    expect(payment.date >= (order?.date ?? '')).toBe(true)
    const isOnline = payment.type !== 'record' && !isPayback(payment)
    const { ownerId } = world.bankAccounts.find(({ number }) => number === payment.account?.number) ?? {}
    // Recorded payments and paybacks have no account, so no owner may turn up for them.
    expect([payment.id, ownerId]).toEqual([payment.id, isOnline ? payment.laId : undefined])
  }
  // Payments are stored in the order they were planned, which need not be that of their times. The
  // filter makes a new array, so sorting leaves the world as it is.
  const byCredit = world.payments
    .filter(({ mode }) => mode === 'zorvi')
    .sort((one, other) => one.createdAt - other.createdAt)
  let used = 0
  for (const payment of byCredit.filter(({ caId }) => caId === buyer.id)) {
    // A payback is half of the credit used, rounded down to whole thousands: 12,000 of 25,000. The
    // running sum must therefore never fall below zero.
    used += isPayback(payment) ? -payment.amount : payment.amount
    expect(used).toBeGreaterThanOrEqual(0)
  }
})

test('every truck goes somewhere, and that of an order with its goods', () => {
  const trucks = traders.flatMap((trader) => truckBookingsOf(world, trader))
  // The lower bounds here and below keep the other checks from passing on empty lists.
  expect(trucks.length).toBeGreaterThan(20)
  expect(trucks.filter(({ sourceId, targetId }) => sourceId === targetId)).toEqual([])
  const ordered = trucks.filter(({ orderId }) => orderId)
  expect(ordered.length).toBeGreaterThan(10)
  for (const { orderId, caId, laId, commodityId, sourceId, targetId, dispatchDate } of ordered) {
    const order = world.orders.find(({ id }) => id === orderId)!
    expect(order).toMatchObject({ caId, laId, commodityId, sourceId, targetId })
    // The truck leaves on the day of the order at the latest.
    expect(order.date >= dispatchDate).toBe(true)
  }
})

test('an old order stays where it went when its supplier moves', () => {
  const order = world.ordersOf(supplier)[0]!
  const home = supplier.placeId
  // The order took over the supplier's place when it was made, so this move must not show in its
  // document.
  supplier.placeId = placeNamed('Kolar').id
  expect(orderDocument(world, supplier, order).source_district).toMatchObject({ district_id: home })
  supplier.placeId = home
})

test('a slip shows the sum of its order, and nobody finds it by its number alone', async () => {
  const sandbox = createSandbox()
  // Three orders are the fewest with which photosOf gives one of them both slips, the one at index
  // 2.
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile: '9876543210', role: 'ca', orders: 3 })
  const headers = { authorization: `Token ${token}` }
  const ask = async (path: string) => (await sandbox.fetch(`/services/app${path}`, { headers })).json()
  const [party] = (await ask('/account/filter/la')).data.results
  const path = `/v2/order/paginated/individual/order?cp_id=${party.user_id}&page=1`
  const order = (await ask(path)).data.results.find(({ images }: { images: unknown[] }) => images.length === 2)
  expect(order.ca.user_id).toBe(user_id)
  const { url } = order.images[1]
  // The "<" ends the number, so a longer one that merely begins with the same digits doesn't
  // match.
  expect(await (await sandbox.fetch(url)).text()).toContain(`₹${getFormattedAmount(order.total_amount)}<`)
  // Only the part after the last hyphen is exchanged; the number of the order stays right, and
  // still there is no slip.
  expect((await sandbox.fetch(url.replace(/-\w+\.svg/, '-0123456789abcdef.svg'))).status).toBe(404)
})

test('who adds the demo’s supplier has no account of his own by that', async () => {
  const sandbox = createSandbox()
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile: '9876543210', role: 'ca' })
  const ask = async (method: string, path: string, body?: object) => {
    const init = { method, headers: { authorization: `Token ${token}` }, body: body && JSON.stringify(body) }
    return (await sandbox.fetch(`/services/app${path}`, init)).json()
  }
  // The sandbox has a world of its own. The mobile number is the same in both, but the id is taken
  // from the answer.
  const found = (await ask('GET', `/account/contact/details?mobile=${supplier.mobile}`)).data
  await ask('POST', '/account/add/counter-party', { cp_id: found.user_id, add_as_role: 'la' })
  // Two, because openAccounts gives each of the demo's traders a primary and a second account.
  expect((await ask('GET', `/account/la/bank/list/${found.user_id}`)).data).toHaveLength(2)
  expect((await ask('GET', `/account/la/bank/list/${user_id}`)).data).toEqual([])
})
