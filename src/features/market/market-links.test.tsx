import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import { DatabaseHelper } from '../../backend/database/database-helper'
import { connectInMemory } from '../../backend/database/memory-connection'
import { feedStore } from '../../backend/market/feed-store'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { Happening } from '../../core/happening'
import { showChange } from '../../core/loading/changes'
import { dsDetailScreenIntent, goToMarket, marketLinkIntent, marketTarget } from '../../navigation/market-intents'
import { pageStack } from '../../navigation/page-stack'
import { BuySellTab } from './buy-sell-tab'

vi.mock('../../navigation/market-intents', async (original) => ({
  ...(await original<object>()),
  dsDetailScreenIntent: vi.fn(),
}))
vi.stubGlobal(
  'IntersectionObserver',
  class {
    observe() {}
    disconnect() {}
  },
)

DatabaseHelper.connect = connectInMemory
const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
const openPost = vi.mocked(dsDetailScreenIntent)
const host = document.createElement('div')
/** On the latest page: one that is closed may still be sliding out. */
const find = (id: string) => [...host.querySelectorAll<HTMLElement>(`[data-testid="${id}"]`)].at(-1)

beforeEach(async () => {
  openPost.mockReset()
  feedStore.forget()
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile: '9876543210', role: 'ca' })
  Object.assign(AppPreferences, { apiToken: token, userId: user_id, userRole: 'ca', analyticsDisabled: true })
  render(<App />, host)
})

afterEach(() => {
  render(null, host)
  marketTarget.value = undefined
})

const openMarket = () => pageStack.openAlone(<BuySellTab shownAgain={new Happening()} />)

test('a link to a post waits for the units of its rate, and is followed once', async () => {
  const id = await sandbox.call('POST', 'rules', { service: 'DS_FEED', path: '/*/config', hold: true, times: 1 })
  marketLinkIntent('ds_feed_post_details', 'p7')
  openMarket()
  await vi.waitUntil(() => feedStore.isLoading.value)
  expect(openPost).not.toHaveBeenCalled()
  await sandbox.call('DELETE', `rules/${id.id}`)
  await vi.waitFor(() => expect(openPost).toHaveBeenCalledWith({ postId: 'p7' }))

  // The tab is open already when the next one comes.
  marketLinkIntent('ds_feed_post_details', 'p8')
  await vi.waitFor(() => expect(openPost).toHaveBeenCalledTimes(2))
  expect(marketTarget.value).toBeUndefined()
})

test('whoever comes back from other pages with a filter sees it, and can remove it, also where he has searched', async () => {
  const market = openMarket()
  await vi.waitUntil(() => find('btn_clear_filter'))
  find('tv_search_hint')?.click()
  await vi.waitUntil(() => find('etSearch'))
  pageStack.open(<p>The details of a post</p>)
  pageStack.open(<p>The form for another</p>)
  goToMarket({ to: 'feed', filter: { commodityName: 'Dragon fruit' } })
  expect(pageStack.pages.value).toEqual([market])
  await vi.waitUntil(() => host.textContent?.includes('"Dragon fruit"'))
  expect(find('btn_clear_filter')).toBeTruthy()
})

/** Until all has come and been drawn. */
const moment = () => new Promise((later) => setTimeout(later, 200))

test('the market stays where he has scrolled to when his profile comes once more', async () => {
  openMarket()
  await vi.waitUntil(() => find('btn_clear_filter') && find('tv_contact_person'), { timeout: 10_000 })
  await moment()
  const scroll = vi.spyOn(Element.prototype, 'scrollTo')
  const { userData } = UserProfileSingleton
  userData.value = structuredClone(userData.value)
  await sandbox.call('DELETE', 'requests')
  showChange()
  await moment()
  const requests: { path: string }[] = await sandbox.call('GET', 'requests')
  expect(requests.filter(({ path }) => path.endsWith('/supply'))).toHaveLength(1)
  expect(scroll).not.toHaveBeenCalled()
})
