import { beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import type { CommodityRate } from '../../backend/mandi-rates/commodity-rates'
import type { Mandi } from '../../backend/mandi-rates/mandi'
import { AppPreferences } from '../../core/app-preferences'
import type { PagedList } from '../../core/loading/paged-list'
import { switchLanguage } from '../../texts/localization'
import { CommodityRatesController } from './commodity-rates-controller'
import { MandiListController } from './mandi-list-controller'

const sandbox = createSandbox()
const fetched = vi.fn(sandbox.fetch)
const orange = { id: '16', commodityName: 'Orange', defaultName: 'Orange', imageUrl: '' }

/** What each request for rates has asked for. */
const asked = (key: string) =>
  fetched.mock.calls
    .map(([address]) => new URL(String(address), 'http://localhost'))
    .filter(({ pathname }) => pathname.includes('mandi-rate'))
    .map(({ searchParams }) => searchParams.get(key))

async function fetchWithoutIds(...request: Parameters<typeof sandbox.fetch>) {
  const answer = await sandbox.fetch(...request)
  return new Response((await answer.text()).replace(/"id":/g, '"other":'))
}

async function readToTheEnd<Row>(list: PagedList<Row>) {
  await list.reload()
  while (!list.isComplete.value) await list.loadMore()
  return list.rows.value
}

beforeEach(async () => {
  vi.useRealTimers()
  vi.stubGlobal('fetch', fetched)
  await switchLanguage('en')
  const body = JSON.stringify({ mobile: '9876543210', role: 'ca' })
  const trader = await (await sandbox.fetch('/sandbox/traders', { method: 'POST', body })).json()
  Object.assign(AppPreferences, { apiToken: trader.token, userId: trader.user_id, userRole: 'ca' })
  fetched.mockClear()
})

test("the trader's own commodities come first, and none of the others is missing or listed twice", async () => {
  const rows = await readToTheEnd(new CommodityRatesController().rates)
  expect(rows.map(({ isOwn }) => isOwn)).toEqual([...Array(3).fill(true), ...Array(22).fill(false)])
  expect(new Set(rows.map(({ id }) => id)).size).toBe(25)
  expect(asked('from')).toEqual(['0', '24'])
})

test('commodities whose ids are not sent are all listed', async () => {
  vi.stubGlobal('fetch', fetchWithoutIds)
  const { rates } = new CommodityRatesController()
  await rates.reload()
  for (const _ of [1, 2]) await rates.loadMore()
  expect([rates.rows.value.length, rates.isComplete.value]).toEqual([25, true])
})

test.each([
  ['mandi', () => new MandiListController({ ...orange, defaultName: 'Onion' }).mandis, ({ market }: Mandi) => market],
  ['commodity', () => new CommodityRatesController().rates, ({ defaultName }: CommodityRate) => defaultName],
] as const)('the next morning each %s stands there once, with the new price', async (_, makeList, getName) => {
  vi.stubGlobal('fetch', fetchWithoutIds)
  const list = makeList() as PagedList<Mandi | CommodityRate>
  await readToTheEnd(list)
  list.getRowsInWindow = () => list.rows.peek().slice(0, 8)
  const look = () => list.rows.value.map((row) => [getName(row as never), row.maxPrice])
  const [names, prices] = [0, 1].map((column) => look().map((row) => row[column]))
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 24 * 3_600_000 })
  const counts = new Set<number>()
  list.rows.subscribe((rows) => void counts.add(rows.length))
  list.keepCurrent()
  await vi.waitUntil(() => !list.isBeingReplaced)
  expect([...counts]).toEqual([names!.length])
  expect(look().map(([name]) => name)).toEqual(names)
  expect(look().map(([, price]) => price)).not.toEqual(prices)
})

test('the last of 21 mandis is asked for, and a page that fails takes none away', async () => {
  const { mandis } = new MandiListController(orange)
  await mandis.reload()
  fetched.mockResolvedValueOnce(new Response('{"message": "Internal server error"}', { status: 500 }))
  await mandis.loadMore()
  expect([mandis.rows.value.length, mandis.failure.value?.reason]).toEqual([20, 'failed'])
  await mandis.retry()
  expect([mandis.rows.value.length, mandis.isComplete.value]).toEqual([21, true])
  expect(asked('from')).toEqual(['0', '21', '21'])
})

test('a reply without rates is an empty list, and takes nothing from what is there', async () => {
  const { rates, hasOnlyOwn } = new CommodityRatesController()
  fetched.mockResolvedValueOnce(new Response('{}'))
  await rates.reload()
  expect([rates.state.value, hasOnlyOwn.value]).toEqual(['empty', false])

  const { mandis, summary } = new MandiListController(orange)
  await mandis.reload()
  fetched.mockResolvedValueOnce(new Response('{}'))
  await mandis.loadMore()
  expect([mandis.rows.value.length, mandis.isComplete.value, summary.value?.mandiCount]).toEqual([20, true, '21'])
})

test('a search asks once the text stands still, for all its pages alike; an order lists all mandis again', async () => {
  const controller = new MandiListController(orange)
  await controller.mandis.reload()
  vi.useFakeTimers()
  for (const text of [' a', ' ag', ' agra ']) {
    controller.typedText.value = text
    controller.type(text)
    vi.advanceTimersByTime(900)
  }
  vi.advanceTimersByTime(200)
  controller.sort({ name: 'Highest price', field: 'modal_price', type: 'desc' })
  expect(controller.typedText.value).toBe('')
  vi.useRealTimers()
  await vi.waitFor(() => expect(controller.mandis.rows.value.length).toBe(20))
  expect(asked('market')).toEqual(['', 'agra', ''])
  const prices = controller.mandis.rows.value.map(({ modalPrice }) => Number(modalPrice))
  expect(prices).toEqual([...prices].sort((one, other) => other - one))
})
