import { beforeEach, expect, test, vi } from 'vitest'
import { finish } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { DatabaseHelper } from '../../backend/database/database-helper'
import { connectInMemory } from '../../backend/database/memory-connection'
import { feedStore } from '../../backend/market/feed-store'
import { ownMarketChanged } from '../../backend/market/market-news'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { MarketFeedController } from './market-feed-controller'

DatabaseHelper.connect = connectInMemory
const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)

/** What the feed was asked for, in order. */
async function queries(name: string): Promise<string[]> {
  const requests: { path: string; query: Record<string, string> }[] = await sandbox.call('GET', 'requests')
  return requests.filter(({ path }) => /supply|merged/.test(path)).map(({ query }) => query[name] ?? '')
}

let mobile = 9_700_000_000
let feed: MarketFeedController

async function begin(role: 'ca' | 'la') {
  mobile += 1
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile: String(mobile), role })
  Object.assign(AppPreferences, { apiToken: token, userId: user_id, userRole: role, dsFeedFilterAB: true })
  UserProfileSingleton.userData.value = undefined
  feedStore.forget()
  await sandbox.call('DELETE', 'requests')
  feed = new MarketFeedController()
}

beforeEach(() => begin('ca'))

test('a trader begins with what he deals in, and a search finds the rest of the market too', async () => {
  await feed.start()
  const own = UserProfileSingleton.getBusinessItems().map(({ id }) => id)
  expect(feed.filterCount.value).toBe(1)
  const names = new Set(feed.posts.rows.value.map(({ commodityId }) => Number(commodityId)))
  expect([...names].every((id) => own.includes(id))).toBe(true)

  // A link that names no commodity has nothing else to show him.
  for (const ids of [[], ['abc']]) await feed.showCommodities(ids)
  expect(feed.filter.value.commodities?.map(({ id }) => id)).toEqual(own)

  feed.found.search(' Maharashtra ')
  await vi.waitUntil(() => !feed.posts.isLoading.value)
  expect(await queries('search_value')).toEqual(['', 'Maharashtra'])
  expect(await queries('commodity_id')).toEqual([`[${own.join(', ')}]`, ''])

  // What he has chosen himself narrows the search as well.
  await feed.applyFilter({ commodities: UserProfileSingleton.getBusinessItems(), withPhotos: true })
  feed.found.search('Maharashtra')
  await vi.waitUntil(() => !feed.posts.isLoading.value)
  expect((await queries('commodity_id')).at(-1)).toBe(`[${own.join(', ')}]`)
  expect((await queries('images')).at(-1)).toBe('1')
})

test('whoever looks elsewhere before the feed has come finds it at his next visit', async () => {
  await sandbox.call('POST', 'rules', { service: 'DS_FEED', hold: true })
  void feed.start()
  await vi.waitFor(async () => expect(await queries('page')).toHaveLength(1))
  void feed.refreshUnlessAsked()
  feed.posts.keepCurrent()
  await sandbox.call('DELETE', 'rules')
  await vi.waitUntil(() => feed.posts.rows.value.length > 0)
  expect(await queries('page')).toHaveLength(1)
})

test('a glance that was shorter than an answer keeps no later visit from what is new', async () => {
  vi.stubGlobal('fetch', (address: string, init: RequestInit) =>
    sandbox.fetch(address.replace('limit=20', 'limit=2'), init),
  )
  await feed.start()
  const { posts } = feed
  await posts.loadMore()
  await sandbox.call('DELETE', 'requests')
  posts.getRowsInWindow = () => posts.rows.peek().slice(0, 2)
  posts.isInSight.value = false
  const before = posts.rows.peek()
  void feed.refreshUnlessAsked()
  await vi.waitUntil(() => posts.rows.value !== before)
  void feed.refreshUnlessAsked()
  posts.isInSight.value = true
  await vi.waitUntil(() => !posts.isBeingReplaced)
  expect(await queries('page')).toEqual(['1', '1', '2'])
  vi.stubGlobal('fetch', sandbox.fetch)
})

test('once he deals in something else, the feed that he comes back to holds nothing of the old', async () => {
  vi.stubGlobal('fetch', (address: string, init: RequestInit) =>
    sandbox.fetch(address.replace('limit=20', 'limit=2'), init),
  )
  await feed.start()
  const { posts } = feed
  while (!posts.isComplete.value) await posts.loadMore()
  posts.getRowsInWindow = () => posts.rows.peek().slice(0, 3)
  const [first, ...others] = UserProfileSingleton.getBusinessItems()
  const counts = new Set<number>()
  posts.rows.subscribe((rows) => {
    counts.add(rows.filter(({ commodityId }) => Number(commodityId) === first!.id).length)
  })
  UserProfileSingleton.userData.value = { ...UserProfileSingleton.userData.value!, businessItems: others }
  await feed.refresh()
  await vi.waitUntil(() => !posts.isBeingReplaced && posts.rows.value.length > 0)
  expect([...counts]).toEqual([expect.any(Number), 0])
  vi.stubGlobal('fetch', sandbox.fetch)
})

test('posts of a given commodity are asked for at once, and its name follows', async () => {
  let open = () => {}
  const isOpen = new Promise<void>((resolve) => (open = resolve))
  vi.spyOn(DatabaseHelper, 'query').mockImplementationOnce(async () => {
    await isOpen
    return [{ commodityColId: 2, commodityColCommodityMap: '{"default_lang": "Onion"}' }] as never
  })
  void feed.showCommodities(['2'])
  await vi.waitUntil(() => feed.posts.rows.value.length > 0)
  expect(await queries('commodity_id')).toEqual(['[2]'])
  open()
  await vi.waitUntil(() => feed.filter.value.commodities?.[0]?.commodityMap.default_lang === 'Onion')
  expect(await queries('commodity_id')).toHaveLength(1)
})

test('a commodity that was only typed narrows the feed as a filter that can be removed', async () => {
  await begin('la')
  await feed.applyFilter({ commodityName: 'Onion' })
  expect(feed.filterCount.value).toBe(1)
  await feed.posts.loadMore()
  expect(new Set(await queries('search_value'))).toEqual(new Set(['Onion']))
  await feed.applyFilter({})
  expect(feed.filterCount.value).toBe(0)
  expect((await queries('search_value')).at(-1)).toBe('')
})

test('where nothing is found, the latest of all posts are shown', async () => {
  const stop = feed.follow()
  feed.found.search('nothing of the kind')
  const others = await vi.waitUntil(() => feed.otherPosts.value.value)
  expect(feed.posts.state.value).toBe('empty')
  expect(others).toHaveLength(20)
  stop()
})

test('a refusal is no empty feed, and posts are there before their units', async () => {
  await sandbox.call('POST', 'rules', {
    service: 'DS_FEED',
    path: '/*/supply',
    times: 1,
    reply: { response_code: 81, ui_message: 'Busy' },
  })
  await feed.posts.reload()
  expect(feed.posts.failure.value).toMatchObject({ reason: 'failed', message: 'Busy' })

  feedStore.forget()
  await sandbox.call('POST', 'rules', { service: 'DS_FEED', path: '/*/config', times: 1, status: 500 })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await feed.posts.retry()
  expect(feed.posts.state.value).toBe('ready')
  expect(feedStore.unitName('2')).toBe('')
  await finish(vi.waitUntil(() => feedStore.unitName('2') === 'क्विंटल'))
  vi.useRealTimers()
})

test('after his first post the market knows of it, though nobody answers at first', async () => {
  await feedStore.reload()
  const config = { service: 'DS_FEED', path: '/*/config' }
  await sandbox.call('POST', 'rules', { ...config, status: 500, times: 1 })
  await sandbox.call('POST', 'rules', { ...config, reply: { data: { posts_count: 1 } } })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const isKnown = new Promise<void>((known) => {
    feedStore.value.subscribe((market) => market?.postsCount === 1 && known())
  })
  ownMarketChanged.emit()
  await finish(isKnown)
  vi.useRealTimers()
  await sandbox.call('DELETE', 'rules')
})
