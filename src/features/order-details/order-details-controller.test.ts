import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import type { Order } from '../../backend/orders/order'
import { createOrder } from '../../backend/rest-client/orders'
import { AppPreferences } from '../../core/app-preferences'
import { storedUpload } from '../../core/upload-list'
import { OrderDetailsController } from './order-details-controller'

const sandbox = createSandbox()
const call = async (method: string, path: string, body?: object) =>
  (await sandbox.fetch(`/sandbox/${path}`, { method, ...(body && { body: JSON.stringify(body) }) })).json()
const requestsTo = async (part: string) =>
  (await call('GET', 'requests')).filter(({ path }: { path: string }) => path.includes(part))

const withdrawing = { service: 'APP', path: '/v2/order/cancel/order/*' }
const reminding = { service: 'APP', path: '/communication/initiate' }
const attaching = { service: 'APP', path: '/order/append/images/*' }
const never = { lost: true, status: 500, times: 1 }
const unheard = { lost: true, times: 1 }
const busy = { service: 'APP', path: '/order/details/*', reply: { response_code: 50 }, times: 1 }

let mobile = 9_700_000_000
let order: Order
let controller: OrderDetailsController

beforeEach(async () => {
  vi.stubGlobal('fetch', sandbox.fetch)
  await call('DELETE', 'rules')
  const buyer = await call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca' })
  const supplier = await call('POST', 'traders', { mobile: `${mobile++}`, role: 'la' })
  Object.assign(AppPreferences, { apiToken: supplier.token, userId: supplier.user_id, userRole: 'la' })
  const sides = { ca_id: buyer.user_id, la_id: supplier.user_id, creator_role: 'la' }
  const deal = { commodity: '2', dispatch_date: '2024-03-05', total_amount: '125000' }
  const created = await createOrder({ ...sides, ...deal }, 'home')
  if (created.status !== 'done') throw new Error(created.status)
  controller = new OrderDetailsController(created.value)
  controller.open()
  order = await vi.waitUntil(() => controller.order.value.value)
  await vi.waitUntil(() => controller.isReminderAllowed.value)
  await call('DELETE', 'requests')
})

describe('cancels or rejects once', () => {
  it.each([
    { name: 'however often it is asked to', rules: [], outcome: 'done' },
    { name: 'although the answer is lost', rules: [{ ...withdrawing, ...unheard }], outcome: 'done' },
    { name: 'and says so when the request is lost', rules: [{ ...withdrawing, ...never }], outcome: 'failed' },
    {
      name: 'and claims nothing that it could not see',
      rules: [{ ...withdrawing, ...unheard }, busy],
      outcome: 'refused',
    },
  ])('$name', async ({ rules, outcome }) => {
    for (const rule of rules) await call('POST', 'rules', rule)
    const [first, second] = await Promise.all([controller.withdrawal.run(order), controller.withdrawal.run(order)])
    expect([first?.status, second]).toEqual([outcome, undefined])
    expect(await requestsTo('/cancel/order/')).toMatchObject([{ body: { status: 'cancelled' } }])
  })
})

describe('reminds the buyer once', () => {
  it.each([
    { name: 'however often it is asked to', rule: {}, outcome: 'done', isAllowed: false },
    { name: 'although the answer is lost', rule: unheard, outcome: 'done', isAllowed: false },
    { name: 'and lets him try again when the request is lost', rule: never, outcome: 'failed', isAllowed: true },
  ])('$name', async ({ rule, outcome, isAllowed }) => {
    if ('lost' in rule) await call('POST', 'rules', { ...reminding, ...rule })
    const [first, second] = await Promise.all([controller.reminder.run(order), controller.reminder.run(order)])
    expect([first?.status, second]).toEqual([outcome, undefined])
    expect(controller.isReminderAllowed.value).toBe(isAllowed)
    expect(await requestsTo('/communication/initiate')).toHaveLength(1)
  })
})

it("has the operator's desk remind the buyer of a managed client's order", async () => {
  expect(await controller.reminder.run({ ...order, isMQOrder: true })).toMatchObject({ status: 'done' })
  expect(await requestsTo('/communication/initiate')).toMatchObject([{ path: '/communication/initiate/managed' }])
})

it.each([
  { name: 'taken back', act: () => controller.withdrawal.run(order) },
  { name: 'reminded of', act: () => controller.reminder.run(order) },
  { name: 'given photos', act: () => controller.attachment.run([storedUpload('http://store/1.jpg')]) },
])('an order that is gone is noticed when it is to be $name', async ({ act }) => {
  await controller.withdrawal.run(order)
  const gone = vi.fn()
  controller.gone.listen(gone)
  expect(await act()).toMatchObject({ status: 'refused' })
  await vi.waitFor(() => expect(gone).toHaveBeenCalledWith('This order is not there any more'))
})

it('keeps photos that could not be attached for the next attempt', async () => {
  const files = ['http://store/1.jpg', 'http://store/2.pdf'].map(storedUpload)
  await call('POST', 'rules', { ...attaching, status: 500, times: 1 })
  expect(await controller.attachment.run(files)).not.toMatchObject({ status: 'done' })
  expect([controller.images.value, controller.waitingImages.value]).toEqual([[], files])

  expect(await controller.attachment.run(controller.waitingImages.value)).toMatchObject({ status: 'done' })
  expect([controller.images.value, controller.waitingImages.value]).toEqual([files, []])
  await controller.order.reload()
  expect(controller.images.value.map(({ url }) => url)).toEqual(files.map(({ url }) => url))
})
