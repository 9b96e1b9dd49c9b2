import { beforeEach, expect, it, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { AppPreferences } from '../../core/app-preferences'
import { createOrderCreation } from './order-creation'
import { getOrdersWithCounterparty } from './order-graph-repo'
import type { OrderPostModel } from './order-post-model'

const sandbox = createSandbox()
const call = async (path: string, body: object) =>
  (await sandbox.fetch(`/sandbox/${path}`, { method: 'POST', body: JSON.stringify(body) })).json()

const creating = { service: 'APP', path: '/v2/order/create/new' }
const looking = { service: 'APP', path: '/v2/order/paginated/individual/order' }
const attaching = { service: 'APP', path: '/order/append/images/*' }

const order: OrderPostModel = {
  caId: '',
  laId: '',
  commodityId: '2',
  creatorRole: 'ca',
  date: '2024-03-05',
  totalAmount: '125000',
}
const photos = ['http://store/1.jpg', 'http://store/2.pdf']

const recordedOrders = async () => {
  const list = await getOrdersWithCounterparty({
    counterpartyId: order.laId,
    role: 'ca',
    page: 1,
    sortType: 'descending',
  })
  if (list.status !== 'done') throw new Error(list.status)
  return list.value.rows.filter(({ totalAmount }) => totalAmount === order.totalAmount)
}

let mobile = 9_800_000_000

beforeEach(async () => {
  vi.stubGlobal('fetch', sandbox.fetch)
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const supplier = await call('traders', { mobile: `${mobile++}`, role: 'la' })
  const buyer = await call('traders', { mobile: `${mobile++}`, role: 'ca' })
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyer.user_id, userRole: 'ca' })
  Object.assign(order, { caId: buyer.user_id, laId: supplier.user_id })
})

async function finish<T>(work: Promise<T>) {
  const isOver = work.then(() => true)
  while (!(await Promise.race([isOver, new Promise((later) => setImmediate(later))]))) vi.advanceTimersByTime(100)
  return work
}

it.each([
  { name: 'nothing goes wrong', rules: [], attempts: 1 },
  { name: 'the answer is lost', rules: [{ ...creating, lost: true, times: 1 }], attempts: 1 },
  { name: 'the request is lost', rules: [{ ...creating, lost: true, status: 500, times: 1 }], attempts: 2 },
  {
    name: 'the answer is lost, and the list of orders fails',
    rules: [
      { ...creating, lost: true, times: 1 },
      { ...looking, status: 500, times: 3 },
    ],
    attempts: 3,
  },
  {
    name: 'attaching fails, then its answer is lost as well',
    rules: [
      { ...attaching, status: 500, times: 1 },
      { ...attaching, lost: true, times: 1 },
    ],
    attempts: 2,
  },
])('records one order with its photos: $name', async ({ rules, attempts }) => {
  for (const rule of rules) await call('rules', rule)
  const creation = createOrderCreation('home', () => photos)
  for (let attempt = 1; attempt < attempts; attempt++)
    expect(await finish(creation.run(order))).not.toMatchObject({ status: 'done' })
  expect(await finish(creation.run(order))).toMatchObject({ status: 'done' })

  const recorded = await recordedOrders()
  expect(recorded.map(({ images }) => images.map(({ url }) => url))).toEqual([photos])
})

it('takes no earlier order for the one whose answer was lost', async () => {
  expect(await createOrderCreation('home').run(order)).toMatchObject({ status: 'done' })
  await call('rules', { ...creating, lost: true, status: 500, times: 1 })
  const second = createOrderCreation('home')
  expect(await finish(second.run(order))).toEqual({ status: 'failed' })
  expect(await recordedOrders()).toHaveLength(1)
  expect(await finish(second.run(order))).toMatchObject({ status: 'done' })
  expect(await recordedOrders()).toHaveLength(2)
})

it('finds the order that was on its way when the app was closed', async () => {
  await call('rules', { ...creating, hold: true, times: 1 })
  void createOrderCreation('home').run(order)
  await vi.waitFor(async () => expect(await recordedOrders()).toHaveLength(1))
  expect(await finish(createOrderCreation('home', () => photos).run(order))).toMatchObject({ status: 'done' })
  const recorded = await recordedOrders()
  expect(recorded.map(({ images }) => images.length)).toEqual([2])
})
