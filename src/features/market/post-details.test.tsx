/*
 * Runs the whole app against the sandbox's fetch and checks how a post's page joins the listed
 * post with the post's own answer. A test first lays down a rule for that answer, then calls open,
 * which waits for the variety 'Changed' and so relies on the rule to send it.
 */
import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { feedStore } from '../../backend/market/feed-store'
import { getDemands } from '../../backend/rest-client/market'
import { AppPreferences } from '../../core/app-preferences'
import { pageStack } from '../../navigation/page-stack'
import { DSDetailsScreen } from './ds-details-screen'

// An observer that reports nothing: code can create one, but its callback isn't called. The first
// page of other posts therefore has to load without an element coming into view.
vi.stubGlobal(
  'IntersectionObserver',
  class {
    observe() {}
    disconnect() {}
  },
)

const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
const host = document.createElement('div')
const ownAnswer = { service: 'DS_FEED', path: '/*/post' }
let listed: DSListItemModel

// Old rules go first, so that none of them answers the requests made here. Forgetting the feed
// makes its config load anew, which the test about the units relies on.
beforeEach(async () => {
  await sandbox.call('DELETE', 'rules')
  await sandbox.call('DELETE', 'requests')
  feedStore.forget()
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile: '9876543210', role: 'la' })
  Object.assign(AppPreferences, { apiToken: token, userId: user_id, userRole: 'la', analyticsDisabled: true })
  const demands = await getDemands({ page: 1, guarantee: '0' })
  if (demands.status !== 'done') throw new Error(demands.status)
  // The first test needs a post that can be ordered, the last one a price other than 0, and a
  // global post would hide that price.
  listed = demands.value.results.find(({ orderAllowed, isGlobal, minPrice }) => orderAllowed && !isGlobal && minPrice)!
  pageStack.openAlone(<p />)
  render(<App />, host)
})

// Unmounting lets the components take their scroll listeners off the window before the next test.
afterEach(() => {
  render(null, host)
})

/**
 * Matches the beginning of an id, since some end in a post's id, as `btn_call 12` does. The first
 * match wins.
 */
const find = (id: string) => host.querySelector(`[data-testid^="${id}"]`)

/** Opens a post, and waits until its own answer and the owner's other posts have come. */
async function open(post?: DSListItemModel) {
  pageStack.openAlone(<DSDetailsScreen postId={listed.postId} post={post} />)
  const others = () => sandbox.call('GET', 'requests').then((all) => all.filter(isForOthers))
  await vi.waitFor(async () => expect(await others()).toMatchObject([{ status: 200 }]))
  await vi.waitFor(() => expect(host.textContent).toContain('Changed'))
}

/**
 * The list of demands fetched in beforeEach goes without a user, so it isn't counted. The array in
 * open must match in length too: exactly one such request.
 */
const isForOthers = ({ path, query }: { path: string; query: Record<string, string> }) =>
  path.endsWith('/demand/merged') && query.user === listed.owner?.userId

test('a post keeps its owner, and the way to order from him, where its own answer is silent about them', async () => {
  const answer = { variety: 'Changed', user_data: null, order_allowed: null, is_global: null, u_id: null }
  await sandbox.call('POST', 'rules', { ...ownAnswer, reply: { data: answer } })
  await open(listed)
  expect(find('btn_add_order')).toBeTruthy()
})

// The check lies in open: the page gets no owner, yet a request with his id has to be made.
test("the owner's other posts are shown, also where only the post's own answer names him", async () => {
  await sandbox.call('POST', 'rules', { ...ownAnswer, reply: { data: { variety: 'Changed' } } })
  await open({ ...listed, owner: undefined })
})

test('a post and its price are shown without the units, which come later', async () => {
  const { id } = await sandbox.call('POST', 'rules', { service: 'DS_FEED', path: '/*/config', hold: true })
  await sandbox.call('POST', 'rules', { ...ownAnswer, reply: { data: { variety: 'Changed' } } })
  await open()
  expect([find('tv_min_max_price')?.textContent, find('tv_range_rate_unit')]).toEqual([
    expect.stringMatching('₹'),
    null,
  ])
  // Lifting the rule lets the held config go, and the unit joins the price already shown.
  await sandbox.call('DELETE', `rules/${id}`)
  await vi.waitFor(() => expect(find('tv_range_rate_unit')?.textContent).toMatch('/'))
})
