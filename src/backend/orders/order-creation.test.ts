import { beforeEach, expect, it, vi } from 'vitest'
import { dice, expectEnd, finish, mishaps } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { AppPreferences } from '../../core/app-preferences'
import { rememberKeyed } from '../../core/once/keyed-services'
import { Submit } from '../../core/once/submit'
import { createOrderCreation, tellSeenOrders } from './order-creation'
import { getOrdersWithCounterparty } from './order-graph-repo'
import type { OrderPostModel } from './order-post-model'

const backEnds = { 'knows keys': createSandbox(), 'knows no keys': createSandbox({ ignoresKeys: true }) }
type BackEnd = keyof typeof backEnds
let sandbox = backEnds['knows keys']

const creating = { service: 'APP', path: '/v2/order/create/new' }
const looking = { service: 'APP', path: '/v2/order/paginated/individual/order' }
const attaching = { service: 'APP', path: '/order/append/images/*' }
const reading = { service: 'APP', path: '/order/details/*' }

const order: OrderPostModel = {
  caId: '',
  laId: '',
  commodityId: '2',
  creatorRole: 'ca',
  date: '2024-03-05',
  totalAmount: '125000',
}
const photos = ['http://store/1.jpg', 'http://store/2.pdf']

const orderList = async () => {
  const which = { counterpartyId: order.laId, role: 'ca', page: 1, sortType: 'descending' } as const
  const list = await getOrdersWithCounterparty(which)
  if (list.status !== 'done') throw new Error(list.status)
  return list.value.rows
}

let mobile = 9_800_000_000

async function begin(backEnd: BackEnd) {
  localStorage.clear()
  sandbox = backEnds[backEnd]
  vi.stubGlobal('fetch', sandbox.fetch)
  const supplier = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'la' })
  const buyer = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca' })
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyer.user_id, userRole: 'ca' })
  Object.assign(order, { caId: buyer.user_id, laId: supplier.user_id })
  // The sign-in has shown which of the two it is.
  if (backEnd === 'knows keys') rememberKeyed('APP')
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  return () => vi.useRealTimers()
})

/** As the last step of a new flow has it. */
function openFlow() {
  const creation = createOrderCreation({ source: 'home', getImageUrls: () => photos })
  const { run } = new Submit(() => creation.run(order))
  return { creation, tap: () => finish(run()) }
}

it.each([
  { name: 'nothing goes wrong', rules: [], attempts: 1 },
  { name: 'the answer is lost', rules: [{ ...creating, lost: true, times: 1 }], attempts: 1 },
  { name: 'it is finished after a time-out', rules: [{ ...creating, status: 504, late: 5000, times: 1 }], attempts: 1 },
  {
    name: 'the same is said to be under way',
    rules: [{ ...creating, status: 409, late: 3000, times: 1 }],
    attempts: 1,
  },
  {
    name: 'the answer is lost, and nobody else answers either',
    rules: [
      { ...creating, lost: true, times: 4 },
      { ...looking, status: 500, times: 2 },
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
  for (const backEnd of Object.keys(backEnds) as BackEnd[]) {
    await begin(backEnd)
    for (const rule of rules) await sandbox.call('POST', 'rules', rule)
    const flow = openFlow()
    let taps = 0
    for (let isDone = false; !isDone && taps <= attempts; taps++) isDone = (await flow.tap())?.status === 'done'
    flow.creation.leave()
    await sandbox.call('DELETE', 'rules')
    expect(taps, backEnd).toBeLessThanOrEqual(attempts)
    expect((await orderList()).map(({ images }) => images.map(({ url }) => url))).toEqual([photos])
  }
})

/**
 * Two or three equal loads of one day, over a connection on which every second request meets with a mishap. The trader
 * taps again, begins anew, closes the app or looks into his list, until he knows of each load that it is recorded.
 */
async function trade(backEnd: BackEnd, seed: number) {
  await begin(backEnd)
  const roll = dice(seed)
  const spoil = async () => {
    await sandbox.call('DELETE', 'rules')
    for (const request of [creating, looking, attaching, reading])
      for (let count = 0; count < 12; count++)
        await sandbox.call('POST', 'rules', { ...request, times: 1, ...(roll(2) && mishaps[roll(mishaps.length)]) })
  }
  const loads = 2 + roll(2)
  const log: string[] = []
  for (let recorded = 0; recorded < loads; ) {
    expectEnd(log)
    const flow = openFlow()
    // What comes while the flow covers his list he sees when he is back.
    const isCovered = !roll(4)
    if (isCovered) tellSeenOrders(await finish(orderList()))
    if (roll(2)) await finish(flow.creation.prepare(order))
    for (let taps = 1 + roll(3); taps > 0; taps--) {
      await (log.length < 30 ? spoil() : sandbox.call('DELETE', 'rules'))
      const outcome = await flow.tap()
      const notice = flow.creation.getNotice(order)
      log.push(`${outcome?.status} ${notice}`)
      await sandbox.call('DELETE', 'rules')
      vi.advanceTimersByTime(roll(2) ? 0 : 8000)
      if (outcome?.status === 'done' || notice === 'created') {
        recorded += 1
        expect((await finish(orderList())).length, `told that it is there: ${log}`).toBe(recorded)
        break
      }
      if (notice !== 'failed') continue
      vi.advanceTimersByTime(8000)
      expect((await finish(orderList())).length, `told that it failed: ${log}`).toBe(recorded)
    }
    flow.creation.leave()
    if (!isCovered && roll(3)) continue
    const list = await finish(orderList())
    tellSeenOrders(list)
    recorded = list.length
  }
  vi.advanceTimersByTime(10_000)
  expect((await finish(orderList())).length, log.join()).toBe(loads)
}

/** A thousand have been tried: `TRADES=1000 npx vitest run order-creation`. */
const trades = Number(process.env.TRADES ?? 25)

it.each(Object.keys(backEnds) as BackEnd[])(
  'no load is doubled, lost or misreported, where the back end %s',
  async (backEnd) => {
    for (let seed = 1; seed <= trades; seed++) await trade(backEnd, seed * 7919)
  },
  3_600_000,
)
