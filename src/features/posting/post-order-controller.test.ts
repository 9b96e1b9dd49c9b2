import { beforeEach, expect, it, vi } from 'vitest'
import { finish } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { type DSListItemModel, readPostDetail } from '../../backend/market/ds-list-item-model'
import { feedStore } from '../../backend/market/feed-store'
import { readRateChangesModel } from '../../backend/market/rate-changes-model'
import { getDemands, getSupplies } from '../../backend/rest-client/market'
import { AppPreferences } from '../../core/app-preferences'
import { getToday } from '../../core/dates'
import { storedUpload } from '../../core/upload-list'
import { PostOrderController } from './post-order-controller'

const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
let mobile = 9_750_000_000

async function signIn(role: 'ca' | 'la') {
  localStorage.clear()
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role })
  Object.assign(AppPreferences, { apiToken: token, userId: user_id, userRole: role, languageCode: 'en' })
  await feedStore.load()
}

beforeEach(() => signIn('la'))

const order = (fields: object, weight: string, unit?: string) => {
  const controller = new PostOrderController({ post: readPostDetail({ u_id: 'p1', ...fields }) })
  controller.weight.value = weight
  if (unit) controller.weightUnit.value = unit
  return controller
}

it.each([
  [{ min_price: 2000, rate_range_id: '2' }, '1250.5', '1', 25_010_000],
  [{ min_price: 2450, rate_range_id: '1' }, '20', undefined, 49_000],
  [{ min_price: 19.35, rate_range_id: '3' }, '1', undefined, 1935],
  [{ min_price: 1999.99, rate_range_id: '4' }, '2.5', undefined, 9999],
  // In binary fractions a rupee less.
  [{ min_price: 1.15, rate_range_id: '3' }, '1', undefined, 115],
  [{ min_price: 0.5, rate_range_id: '2' }, '1', undefined, 0],
  [{ min_price: 2000, rate_range_id: '2' }, '', undefined, 0],
])('at the rate %j, %s of the unit %s cost %d', (rate, weight, unit, total) => {
  const controller = order(rate, weight, unit)
  expect([controller.total.value, controller.isComplete.value]).toEqual([total, total > 0])
})

it.each([
  ['25', '2', undefined],
  ['25.01', '2', '25.0 Quintal'],
  ['2.51', '1', '2.5 Tonne'],
])('with 2500 kilograms wanted, %s of the unit %s are too much: %s', (weight, unit, limit) => {
  // Quintals are proposed where the rate is for a bag.
  const post = { min_price: 900, rate_range_id: '4', quantity_limit_kg: '2500.0' }
  expect(order(post, weight).weightUnit.value).toBe('2')
  expect(order(post, weight, unit).getExceededLimit()).toBe(limit)
  expect(order({ ...post, quantity_limit_kg: '' }, weight, unit).getExceededLimit()).toBeUndefined()
})

async function findManagedPost(role: 'ca' | 'la'): Promise<DSListItemModel> {
  const page = { page: 1, limit: 200 }
  const outcome = await (role === 'la'
    ? getDemands({ ...page, guarantee: '0' })
    : getSupplies({ ...page, images: '0' }))
  if (outcome.status !== 'done') throw new Error(outcome.status)
  return outcome.value.results.find(({ isManagedClient }) => isManagedClient)!
}

it.each([
  ['la', ['ca_id', 'la_id'], 'dispatch_date'],
  ['ca', ['la_id', 'ca_id'], 'received_date'],
] as const)(
  'a trader of the side "%s" orders once, under his own side, though the answer is lost',
  async (role, [owner, self], date) => {
    await signIn(role)
    const post = await findManagedPost(role)
    await sandbox.call('DELETE', 'requests')
    const controller = new PostOrderController({ post })
    controller.weight.value = '20.50'
    controller.weightUnit.value = '2'
    controller.photos.updateImages([storedUpload('http://store/1.jpg'), { id: -1, url: '', state: 'failed' }])
    controller.takeRate(readRateChangesModel({ min_price: 2000, rate_range_id: 2 }))
    await sandbox.call('POST', 'rules', { service: 'APP', path: '/v2/order/create/new', lost: true, times: 1 })
    const [outcome, second] = await Promise.all([controller.createOrder(), controller.createOrder()])
    expect([outcome?.status, second]).toEqual(['done', undefined])
    const sent = ((await sandbox.call('GET', 'requests')) as { path: string; body: object }[]).filter(
      ({ path }) => path === '/v2/order/create/new',
    )
    expect(sent[0]?.body).toEqual({
      [owner]: post.owner?.userId,
      [self]: AppPreferences.userId,
      commodity: post.commodityId,
      creator_role: role,
      [date]: getToday(),
      total_amount: '41000',
      images: ['http://store/1.jpg'],
      image_count: 1,
      order_id: '',
      post_id: post.postId,
      quantity: 20.5,
      quantity_unit: '2',
      buying_rate: 2000,
      buying_rate_unit: '2',
    })
    const orders = await fetch(`/services/app/v2/order/paginated/individual/order?cp_id=${post.owner?.userId}&page=1`, {
      headers: { authorization: `Token ${AppPreferences.apiToken}` },
    })
    expect(await orders.json()).toMatchObject({ data: { count: 1 } })
  },
)

const begin = (post: DSListItemModel, kilogramPrice: number, quintals = '20') => {
  const controller = new PostOrderController({ post })
  controller.weight.value = quintals
  controller.weightUnit.value = '2'
  controller.takeRate(readRateChangesModel({ min_price: kilogramPrice, rate_range_id: 3 }))
  return controller
}

async function countOrders({ owner }: DSListItemModel) {
  const address = `/services/app/v2/order/paginated/individual/order?cp_id=${owner?.userId}&page=1`
  const reply = await fetch(address, { headers: { authorization: `Token ${AppPreferences.apiToken}` } })
  return (await reply.json()).data.count
}

it.each([
  ['as much again at another rate is the order that may exist', '20', 1],
  ['more than that is another order', '25', 2],
])('after a phone has died before the answer came, %s', async (_, weight, count) => {
  const post = await findManagedPost('la')
  const answer = { service: 'APP', path: '/v2/order/create/new', hold: true, times: 1 }
  const { id } = await sandbox.call('POST', 'rules', answer)
  void begin(post, 19).createOrder()
  await vi.waitFor(async () => expect(await countOrders(post)).toBe(1))
  expect(await begin(post, 20, weight).createOrder()).toMatchObject({ status: 'done' })
  expect(await countOrders(post)).toBe(count)
  await sandbox.call('DELETE', `rules/${id}`)
})

it('a load of which he has been told is not taken for the next one that never arrived', async () => {
  const post = await findManagedPost('la')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  const order = async (kilogramPrice: number) => {
    const controller = begin(post, kilogramPrice)
    const outcome = await finish(controller.createOrder())
    controller.leave()
    return outcome?.status
  }
  expect(await order(19)).toBe('done')
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/v2/order/create/new', status: 504 })
  expect(await order(19)).toBe('unanswered')
  await sandbox.call('DELETE', 'rules')
  expect(await order(20)).toBe('done')
  expect(await countOrders(post)).toBe(2)
  vi.useRealTimers()
})
