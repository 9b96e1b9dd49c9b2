import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import type { Order } from '../../backend/orders/order'
import { orderNews } from '../../backend/orders/order-news'
import { createOrder } from '../../backend/rest-client/orders'
import { AppPreferences } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import { storedUpload } from '../../core/upload-list'
import { OrderDetailsController } from './order-details-controller'

const backEnds = { 'knows keys': createSandbox(), 'knows no keys': createSandbox({ ignoresKeys: true }) }
type BackEnd = keyof typeof backEnds
let sandbox = backEnds['knows keys']
const requestsTo = async (part: string) =>
  (await sandbox.call('GET', 'requests')).filter(({ path }: { path: string }) => path.includes(part))

const withdrawing = { service: 'APP', path: '/v2/order/cancel/order/*' }
const reminding = { service: 'APP', path: '/communication/initiate' }
const looking = { service: 'APP', path: '/order/details/*' }
const never = { lost: true, status: 500, times: 1 }
const unheard = { lost: true, times: 1 }
const refusal = { status: 400, times: 1 }

let mobile = 9_700_000_000
let order: Order
let controller: OrderDetailsController

async function begin(backEnd: BackEnd) {
  localStorage.clear()
  sandbox = backEnds[backEnd]
  vi.stubGlobal('fetch', sandbox.fetch)
  await sandbox.call('DELETE', 'rules')
  const buyer = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca' })
  const supplier = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'la' })
  Object.assign(AppPreferences, { apiToken: supplier.token, userId: supplier.user_id, userRole: 'la' })
  const sides = { ca_id: buyer.user_id, la_id: supplier.user_id, creator_role: 'la' }
  const deal = { commodity: '2', dispatch_date: '2024-03-05', total_amount: '125000' }
  const created = await createOrder({ ...sides, ...deal }, 'home')
  if (created.status !== 'done') throw new Error(created.status)
  controller = new OrderDetailsController(created.value)
  controller.open()
  order = await vi.waitUntil(() => controller.order.value.value)
  await vi.waitUntil(() => controller.reminder.isAllowed.value)
  await sandbox.call('DELETE', 'requests')
}

beforeEach(() => begin('knows keys'))

/** Lets the pauses between attempts and looks pass at once. */
async function finish<T>(work: Promise<T>) {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  const isOver = work.then(() => true)
  while (!(await Promise.race([isOver, new Promise((later) => setImmediate(later))]))) vi.advanceTimersByTime(100)
  vi.useRealTimers()
  return work
}

describe.each(Object.keys(backEnds) as BackEnd[])('a back end that %s cancels an order', (backEnd) => {
  it.each([
    { name: 'once, however often it is asked to', rules: [] },
    { name: 'although the answer is lost', rules: [{ ...withdrawing, ...unheard }] },
    { name: 'although it answers with a failure', rules: [{ ...withdrawing, status: 500, late: 1, times: 1 }] },
    { name: 'long after a time-out', rules: [{ ...withdrawing, status: 504, late: 5000, times: 1 }] },
    {
      name: 'and is not believed to have failed when nobody can see it',
      rules: [
        { ...withdrawing, status: 500, late: 1 },
        { ...looking, status: 500 },
      ],
      outcome: 'unanswered',
    },
  ])('$name', async ({ rules, outcome = 'done' }) => {
    await begin(backEnd)
    const news = vi.fn()
    const stop = orderNews.listen(news)
    for (const rule of rules) await sandbox.call('POST', 'rules', rule)
    const [first, second] = await finish(
      Promise.all([controller.withdrawal.run(order), controller.withdrawal.run(order)]),
    )
    expect([first?.status, second]).toEqual([outcome, undefined])
    if (outcome === 'done')
      expect(news).toHaveBeenLastCalledWith({
        orderId: order.orderId,
        order: expect.objectContaining({ status: 'cancelled' }),
      })
    stop()
    if (backEnd === 'knows no keys') expect(await requestsTo('/cancel/order/')).toHaveLength(1)
    await sandbox.call('DELETE', 'rules')
    expect(await finish(controller.withdrawal.run(order))).toMatchObject({
      status: outcome === 'done' ? 'refused' : 'done',
    })
  })
})

it('says so when an order could not be cancelled, and the next attempt does it', async () => {
  await begin('knows no keys')
  await sandbox.call('POST', 'rules', { ...withdrawing, ...never })
  expect(await finish(controller.withdrawal.run(order))).toMatchObject({ status: 'failed' })
  expect(await finish(controller.withdrawal.run(order))).toMatchObject({ status: 'done' })
})

describe('reminds the buyer once', () => {
  it.each([
    { name: 'however often it is asked to', rule: {}, outcome: 'done', isAllowed: false },
    { name: 'although the answer is lost', rule: unheard, outcome: 'done', isAllowed: false },
    {
      name: 'or says that nobody knows, where the request is lost',
      rule: never,
      outcome: 'unanswered',
      isAllowed: true,
    },
    { name: 'or says that it failed, where that is certain', rule: refusal, outcome: 'failed', isAllowed: true },
  ])('$name', async ({ rule, outcome, isAllowed }) => {
    await begin('knows no keys')
    if ('times' in rule) await sandbox.call('POST', 'rules', { ...reminding, ...rule })
    const [first, second] = await Promise.all([controller.remind(order), controller.remind(order)])
    expect([first?.status, second]).toEqual([outcome, undefined])
    expect(controller.reminder.isAllowed.value).toBe(isAllowed)
    expect(await requestsTo('/communication/initiate')).toHaveLength(1)
  })
})

it("has the operator's desk remind the buyer of a managed client's order", async () => {
  expect(await controller.remind({ ...order, isMQOrder: true })).toMatchObject({ status: 'done' })
  expect(await requestsTo('/communication/initiate')).toMatchObject([{ path: '/communication/initiate/managed' }])
})

it.each([
  { name: 'taken back', act: () => controller.withdrawal.run(order) },
  { name: 'reminded of', act: () => controller.remind(order) },
  { name: 'given photos', act: () => controller.attachment.run([storedUpload('http://store/1.jpg')]) },
])('an order that is gone is noticed when it is to be $name', async ({ act }) => {
  // The buyer signs up anew: what he had a part in goes.
  await sandbox.call('POST', 'traders', { mobile: `${mobile - 2}`, role: 'ca' })
  const gone = vi.fn()
  controller.gone.listen(gone)
  expect(await act()).toMatchObject({ status: 'refused' })
  await vi.waitFor(() => expect(gone).toHaveBeenCalledWith('This order is not there any more'))
})

it('a new order that he may not read stays in his lists', async () => {
  await sandbox.call('POST', 'rules', { ...looking, reply: { response_code: 90, message: 'Gone' } })
  const [news, gone, hidden] = [vi.fn(), vi.fn(), vi.fn()]
  const stop = orderNews.listen(news)
  const opened = new OrderDetailsController({ orderId: order.orderId, isNew: true })
  opened.gone.listen(gone)
  opened.hidden.listen(hidden)
  await opened.order.reload()
  stop()
  expect([news, gone, hidden].map(({ mock }) => mock.calls.length)).toEqual([0, 0, 1])
})

it('knows what his list has named, where the order itself is silent about it', async () => {
  await sandbox.call('POST', 'rules', {
    ...looking,
    reply: { data: { ca: null, unsettled_amount: null, order_id: null } },
  })
  const opened = new OrderDetailsController({ orderId: order.orderId, order })
  await opened.order.reload()
  expect(opened.order.value.value).toMatchObject({ orderId: order.orderId, ca: order.ca, balanceAmount: '125000' })
})

it('keeps photos that could not be attached for the next attempt', async () => {
  const files = ['http://store/1.jpg', 'http://store/2.pdf'].map(storedUpload)
  isOnline.value = false
  expect(await controller.attachment.run(files)).toEqual({ status: 'offline' })
  isOnline.value = true
  expect([controller.images.value, controller.waitingImages.value]).toEqual([[], files])

  expect(await controller.attachment.run(controller.waitingImages.value)).toMatchObject({ status: 'done' })
  expect([controller.images.value, controller.waitingImages.value]).toEqual([files, []])
  await controller.order.reload()
  expect(controller.images.value.map(({ url }) => url)).toEqual(files.map(({ url }) => url))
})

it.each([
  { name: 'once', data: {}, times: 1 },
  { name: 'not for what is paid', data: { unsettled_amount: 0 }, times: 0 },
  { name: "not for a managed client's order that nobody has approved", data: { is_mq: true }, times: 0 },
])('whoever comes to pay for an order is led on: $name', async ({ data, times }) => {
  if (times === 0) await sandbox.call('POST', 'rules', { ...looking, reply: { data } })
  const paying = new OrderDetailsController({ orderId: order.orderId, startsPayment: true })
  const paymentWanted = vi.fn()
  paying.paymentWanted.listen(paymentWanted)
  await paying.order.reload()
  await paying.order.reload()
  expect(paying.order.value.value).toBeDefined()
  expect(paymentWanted).toHaveBeenCalledTimes(times)
})
