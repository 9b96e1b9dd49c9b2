/*
 * Publishes posts through the real creation code against two sandbox back ends, one that honours
 * keys and one that ignores them, and counts what the trader's list then holds. Lost replies,
 * failing lists and slow pages must not lead to a second post. Each run begins with a new trader,
 * and the sandbox rules that disturb the requests are removed before the list is read.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { finish } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { rememberKeyed } from '../../core/once/keyed-services'
import { Submit } from '../../core/once/submit'
import { getMyPosts, publishSupply } from '../rest-client/market'
import { createPostCreation, type PostWish, tellSeenPosts } from './post-creation'

const backEnds = { 'knows keys': createSandbox(), 'knows no keys': createSandbox({ ignoresKeys: true }) }
type BackEnd = keyof typeof backEnds
let sandbox = backEnds['knows keys']

const publishing = { service: 'DS_FEED', path: '/*/supply' }
const looking = { service: 'DS_FEED', path: '/*/post/all' }

/**
 * An existing post is matched by commodity, quantity and both prices; contact, district and day
 * play no part in that.
 */
const wish: PostWish = {
  kind: 'SUPPLY',
  day: '2026-03-05',
  commodity_name: 'Onion',
  commodity_id: '2',
  contact_name: 'Asha',
  contact_email: '',
  commodity_quantity_id: '2',
  commodity_quantity_value: '12.5',
  contact_organisation: 'Asha Farms',
  contact_phonenumber: '9812345678',
  district_id: '102',
  min_price: '1800',
  max_price: '',
  variety: '',
  rate_range_id: '2',
}

/**
 * Both back ends outlive the single tests, so each run takes the next number and its trader starts
 * without posts.
 */
let mobile = 9_850_000_000

async function begin(backEnd: BackEnd) {
  localStorage.clear()
  sandbox = backEnds[backEnd]
  vi.stubGlobal('fetch', sandbox.fetch)
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'la' })
  Object.assign(AppPreferences, { apiToken: token, userId: user_id, userRole: 'la' })
  if (backEnd === 'knows keys') rememberKeyed('DS_FEED')
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  return () => vi.useRealTimers()
})

async function getPosts() {
  const list = await getMyPosts({ page: 1 })
  if (list.status !== 'done') throw new Error(list.status)
  return list.value.results
}

/**
 * Each call stands for a newly opened form with its own creation, while the book of wishes is
 * shared by them all. Further taps on the same form go through the same Submit.
 */
function openForm(meant = wish) {
  const creation = createPostCreation(() => ['http://store/1.jpg'])
  const { run } = new Submit(() => creation.run(meant))
  return { creation, tap: () => finish(run()) }
}

it.each([
  { name: 'nothing goes wrong', rules: [], taps: 1 },
  { name: 'the answer is lost', rules: [{ ...publishing, lost: true, times: 1 }], taps: 1 },
  {
    name: 'nobody answers for a while',
    rules: [
      { ...publishing, lost: true, times: 4 },
      { ...looking, status: 500, times: 2 },
    ],
    taps: 3,
  },
])('what a trader offers is published once, with its photos: $name', async ({ rules, taps }) => {
  for (const backEnd of Object.keys(backEnds) as BackEnd[]) {
    await begin(backEnd)
    for (const rule of rules) await sandbox.call('POST', 'rules', rule)
    const form = openForm()
    let tapped = 0
    // The same form is tapped until it reports success; the bound on the number of taps is checked
    // afterwards.
    for (let isDone = false; !isDone; tapped++) isDone = (await form.tap())?.status === 'done'
    // A rule that is left over could still fail the list read below.
    await sandbox.call('DELETE', 'rules')
    expect(tapped, backEnd).toBeLessThanOrEqual(taps)
    expect(await getPosts()).toMatchObject([{ commodityId: '2', quantity: '12.5', images: ['http://store/1.jpg'] }])
  }
})

/** Where he knows that it is another one, he gets another. */
it.each([
  { name: 'he tries again', count: 1 },
  { name: 'he has seen it in his list', hasSeen: true, count: 2 },
  { name: 'the next day has come', changes: { day: '2026-03-06' }, count: 2 },
])('a post of which nobody could tell, when $name', async ({ hasSeen, changes, count }) => {
  for (const backEnd of Object.keys(backEnds) as BackEnd[]) {
    await begin(backEnd)
    // Only before it is sent does the list come.
    const looks = backEnd === 'knows keys' ? [] : [{ ...looking, times: 1 }]
    // The lost reply has no limit, so no attempt gets an answer. The look that is let through
    // stands before the failing one, which then meets all later looks.
    for (const rule of [{ ...publishing, lost: true }, ...looks, { ...looking, status: 500 }])
      await sandbox.call('POST', 'rules', rule)
    const form = openForm()
    expect((await form.tap())?.status, backEnd).not.toBe('done')
    expect(form.creation.getNotice(wish)).toBe('unsure')
    form.creation.leave()
    await sandbox.call('DELETE', 'rules')
    // The doubt belongs to the wish and not to the form, so it is still there after leaving.
    expect(openForm().creation.getNotice(wish)).toBe('unsure')
    // Seeing the post in his list settles the earlier wish, so an equal one now counts as new: two
    // posts instead of one.
    if (hasSeen) tellSeenPosts(await getPosts())
    expect((await openForm({ ...wish, ...changes }).tap())?.status).toBe('done')
    expect(await getPosts(), backEnd).toHaveLength(count)
  }
})

it('who has published 200 posts publishes another one, though each page takes two seconds on his line', async () => {
  await begin('knows no keys')
  // A quantity of 7 never matches the wish for 12.5, so none of the 200 can be taken for the post
  // that is being published.
  const { kind: _, day: __, ...other } = { ...wish, commodity_quantity_value: '7' }
  // These go straight to the request, each with its own key, and leave nothing in the book of
  // wishes.
  for (let count = 0; count < 200; count++) await publishSupply({ ...other, images: [] }, crypto.randomUUID())
  const { fetch } = sandbox
  // The delay starts only now, so that preparing the 200 posts isn't slowed by it.
  vi.stubGlobal('fetch', (...request: Parameters<typeof fetch>) => after(2000).then(() => fetch(...request)))
  expect((await openForm().tap())?.status).toBe('done')
  // Put back before the list is read, as getPosts is awaited directly and not through finish.
  vi.stubGlobal('fetch', fetch)
  expect((await getPosts()).filter(({ quantity }) => quantity === '12.5')).toHaveLength(1)
})
