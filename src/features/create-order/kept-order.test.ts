/*
 * Checks that an order being created is neither lost nor made twice when the connection fails, the
 * session ends or the page dies. Each test starts with `begin`, which sets up a fresh supplier and
 * buyer in a sandbox back end, then fills in a form, lays down rules for how requests go wrong,
 * and sends. Afterwards it looks at the copies kept on the phone, at the wishes still in doubt, or
 * at the orders the back end really has. The last test strings such mishaps together at random,
 * from fixed seeds, against both kinds of back end.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { dice, expectEnd, finish, mishaps } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import type { RuleWish } from '../../../sandbox/traffic'
import { orderWishes, tellSeenOrders } from '../../backend/orders/order-creation'
import { getOrdersWithCounterparty } from '../../backend/orders/order-graph-repo'
import { readCommodityPickerModel } from '../../backend/records/commodity-picker-model'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { AppPreferences } from '../../core/app-preferences'
import { findCopies, takeCopy } from '../../core/forms/kept-forms'
import { rememberKeyed } from '../../core/once/keyed-services'
import { renewSession } from '../../core/session'
import { storedUpload } from '../../core/upload-list'
import type { KeptOrder } from '../../navigation/order-intents'
import { switchLanguage } from '../../texts/localization'
import { CreateOrderController } from './create-order-controller'

/**
 * Both back ends live as long as the test file, so their traders and orders pile up. Tests stay
 * apart through new traders, not through new sandboxes.
 */
const backEnds = { 'knows keys': createSandbox(), 'knows no keys': createSandbox({ ignoresKeys: true }) }
type BackEnd = keyof typeof backEnds

const creating = { service: 'APP', path: '/v2/order/create/new' }
const others = [
  { service: 'APP', path: '/v2/order/paginated/individual/order' },
  { service: 'APP', path: '/order/append/images/*' },
]

/**
 * These four are shared by the helpers below and set anew by `begin`, except `mobile`, which only
 * counts up so that no two traders get the same number.
 */
let sandbox = backEnds['knows keys']
let mobile = 9_700_000_000
let trader: Partial<typeof AppPreferences> = {}
let supplierId = ''

beforeEach(async () => {
  await switchLanguage('en')
  // Only these three are faked. `setImmediate` stays real, and the tests rely on it to let pending
  // requests move on while the clock stands still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  // Grants every lock at once. The callback is the second or the third argument, depending on
  // whether options are passed, hence the default for `second`.
  const request = (_: string, first: unknown, second = first) => (second as (lock: object) => Promise<unknown>)({})
  vi.spyOn(navigator, 'locks', 'get').mockReturnValue({ request } as never)
  return () => {
    vi.useRealTimers()
    vi.unstubAllGlobals()
  }
})

async function begin(backEnd: BackEnd) {
  localStorage.clear()
  sandbox = backEnds[backEnd]
  vi.stubGlobal('fetch', sandbox.fetch)
  // Rules left by an earlier test would otherwise hit the two calls that create the traders.
  await sandbox.call('DELETE', 'rules')
  supplierId = (await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'la' })).user_id
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca' })
  trader = { apiToken: token, userId: user_id, userRole: 'ca' }
  signIn(backEnd)
}

function signIn(backEnd: BackEnd) {
  renewSession()
  Object.assign(AppPreferences, trader)
  // Only the back end that knows keys is marked so; with the other, the app has to manage without
  // that knowledge.
  if (backEnd === 'knows keys') rememberKeyed('APP')
}

async function listOrders() {
  // The rules go first, so that a mishap meant for the app can't spoil the check itself. This also
  // ends what they were holding up, so call it only when they have done their work.
  await sandbox.call('DELETE', 'rules')
  const which = { counterpartyId: supplierId, role: 'ca', page: 1, sortType: 'descending' } as const
  const list = await finish(getOrdersWithCounterparty(which))
  if (list.status !== 'done') throw new Error(list.status)
  return list.value.rows
}

function fillIn() {
  const controller = new CreateOrderController({ source: 'home' })
  controller.userAgentModel.value = readUserAgentModel({ user_id: supplierId })
  controller.chooseCommodity(readCommodityPickerModel({ id: 2 })!)
  controller.totalAmount.value = '1,25,000'
  controller.date.value = '2024-03-05'
  return controller
}

/** He looks into another app, and comes back. */
function hide() {
  const state = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  // Two events are needed: the first is met with a hidden page, the second, after the mock is
  // gone, with the real state. The tests count copies only after this has run.
  document.dispatchEvent(new Event('visibilitychange'))
  state.mockRestore()
  document.dispatchEvent(new Event('visibilitychange'))
}

async function reopen() {
  let controller: CreateOrderController | undefined
  // With several copies the last one wins, and with none the result is undefined, which `trade`
  // takes to mean that the order did not open again.
  for (const copy of findCopies())
    await takeCopy(copy.key, ({ key, content }) => {
      const kept = { ...(content as unknown as KeptOrder), key }
      controller = new CreateOrderController({ source: 'home', kept })
    })
  return controller
}

interface Ending {
  name: string
  isKept: boolean
  /** As he finds it when he has signed in again. */
  isInDoubt?: boolean
  /**
   * One rule for each entry, laid down in this order for the request that creates the order. An
   * empty list lets it through.
   */
  ends: Partial<RuleWish>[]
  backEnd?: BackEnd
  photos?: string[]
  taps?: number
}

it.each<Ending>([
  { name: 'refused', backEnd: 'knows no keys', ends: [{ status: 403 }], isKept: true },
  {
    name: 'refused after a lost answer',
    backEnd: 'knows no keys',
    ends: [{ status: 500, late: 60_000 }, { status: 403 }],
    taps: 2,
    isKept: false,
  },
  { name: 'turned away with an old token', ends: [{ status: 401 }], isKept: true },
  { name: 'in doubt', ends: [{ silent: true, times: 9 }], isKept: false, isInDoubt: true },
  {
    name: 'in doubt, and turned away when he tries again',
    ends: [{ lost: true }, { status: 401 }],
    isKept: false,
    isInDoubt: true,
  },
  { name: 'there', ends: [], isKept: false },
  { name: 'there without its photos', ends: [], photos: ['/1.jpg'], isKept: false },
])('an order that is $name lies on the phone: $isKept', async (ending) => {
  const { backEnd = 'knows keys', ends, photos = [], taps = 1, isKept, isInDoubt = false } = ending
  await begin(backEnd)
  const controller = fillIn()
  controller.images.value = photos.map(storedUpload)
  hide()
  expect(findCopies()).toHaveLength(1)
  // `times: 1` comes before the spread, so an ending may override it: "in doubt" stays silent 9
  // times, while in "refused after a lost answer" the 500 is used up once and the second tap meets
  // the 403.
  for (const end of ends) await sandbox.call('POST', 'rules', { ...creating, times: 1, ...end })
  // Adding photos fails in every case, but only the ending with `/1.jpg` has one to add. The order
  // itself exists by then, so no copy may stay.
  await sandbox.call('POST', 'rules', { ...others[1], status: 500 })
  for (let tap = 0; tap < taps; tap++) await finish(controller.createOrder())
  vi.advanceTimersByTime(10)
  hide()
  expect(findCopies()).toHaveLength(isKept ? 1 : 0)
  signIn(backEnd)
  expect(orderWishes.getInDoubt()).toHaveLength(isInDoubt ? 1 : 0)
  controller.leave()
})

it('an order of which nothing has gone out when its page dies opens again', async () => {
  await begin('knows no keys')
  // Before it sends anything, it asks what looks the same.
  await sandbox.call('POST', 'rules', { ...others[0], hold: true })
  const controller = fillIn()
  const sending = controller.createOrder()
  // One turn of the real event loop lets the request get as far as the rule that holds it, before
  // the page is hidden.
  await new Promise((later) => setImmediate(later))
  hide()
  expect(findCopies()).toHaveLength(1)
  // Lifting the rules lets the held request go on, and the same attempt then ends well. From there
  // on the copy must be gone, or the order could be sent twice.
  await sandbox.call('DELETE', 'rules')
  expect(await finish(sending)).toMatchObject({ status: 'done' })
  hide()
  expect(findCopies()).toHaveLength(0)
  controller.leave()
})

it("an order that another request's old token cuts off stays in doubt, and does not open again", async () => {
  await begin('knows keys')
  await sandbox.call('POST', 'rules', { ...creating, hold: true })
  const controller = fillIn()
  const sending = controller.createOrder()
  await new Promise((later) => setImmediate(later))
  // The 401 meets the list of orders, not the order being created, which is still held. It ends
  // the session for both, so `sending` comes back as "ended" without an answer of its own.
  await sandbox.call('POST', 'rules', { ...others[0], status: 401 })
  await getOrdersWithCounterparty({ counterpartyId: supplierId, role: 'ca', page: 1, sortType: 'descending' })
  vi.advanceTimersByTime(10)
  expect(await finish(sending)).toEqual({ status: 'ended' })
  controller.leave()
  signIn('knows keys')
  expect([findCopies(), orderWishes.getInDoubt()]).toEqual([[], [expect.objectContaining({ laId: supplierId })]])
})

it('a copy of a version that did not know a field opens with all others, and that one is as in a new form', async () => {
  await begin('knows keys')
  const controller = fillIn()
  controller.images.value = ['/1.jpg'].map(storedUpload)
  // The round trip through JSON detaches the copy from the controller and leaves what text storage
  // could hold.
  const copy = JSON.parse(JSON.stringify(controller.kept.content))
  controller.leave()
  for (const [name, absent] of Object.entries({ totalAmount: '', date: '', photos: [], commodity: undefined })) {
    const { [name]: _, ...older } = copy
    const reopened = new CreateOrderController({ source: 'home', kept: { ...older, key: name } })
    // Without `totalAmount`, for example, the amount comes back as an empty string while the date,
    // the photos and the commodity are as they were. `toEqual` treats an undefined field like a
    // missing one, which the case of the commodity needs.
    expect(reopened.kept.content).toEqual({ ...copy, steps: 0, [name]: absent })
    reopened.leave()
  }
})

/**
 * One load, over a connection on which most requests meet with a mishap, and on a phone that throws the page away at any
 * moment. Where the order opens again, he sends it again without a look at his list.
 */
async function trade(backEnd: BackEnd, seed: number) {
  await begin(backEnd)
  // Every choice below comes from this one seed, so a failing run can be repeated. `roll(n)`
  // serves as an index and so has to stay below n.
  const roll = dice(seed)
  const log: string[] = []
  let controller = fillIn()
  for (let isRecorded = false; !isRecorded; ) {
    expectEnd(log)
    await sandbox.call('DELETE', 'rules')
    // After 30 log entries no more mishaps are laid down, so that a run can come to its end.
    for (const request of log.length < 30 ? [creating, ...others] : [])
      for (let count = 0; count < 12; count++) {
        const all = [...mishaps, { status: 401 }]
        // A roll of 0 spreads nothing and leaves a rule without a mishap, so about two requests in
        // three meet one. The 401 is added to the usual mishaps because it ends the session as
        // well.
        await sandbox.call('POST', 'rules', { ...request, times: 1, ...(roll(3) && all[roll(all.length)]) })
      }
    if (roll(2)) hide()
    const sending = controller.createOrder()
    const isKilled = roll(3) === 0
    let outcome: Awaited<typeof sending>
    if (isKilled) {
      // From 0 to 39 steps of 100 ms, so the page dies at any point within the first 3.9 seconds
      // of the attempt, with some requests perhaps out and others not.
      for (let ticks = roll(40); ticks > 0; ticks--) {
        await new Promise((later) => setImmediate(later))
        vi.advanceTimersByTime(100)
      }
      hide()
    } else {
      outcome = await finish(sending)
      vi.advanceTimersByTime(10)
      if (roll(2)) hide()
    }
    log.push(isKilled ? 'killed' : `${outcome?.status} ${controller.notice.peek()}`)
    // A killed page has seen no answer, so its round never counts as recorded here, even if the
    // back end has the order.
    isRecorded = !isKilled && (outcome?.status === 'done' || controller.notice.peek() === 'created')
    // Either the order is there and the loop ends, or the trader, still signed in, taps again in
    // the same form on the next round. Everything below is the other way: the page is gone and he
    // starts afresh.
    if (isRecorded || (!isKilled && AppPreferences.userId && roll(2))) continue
    if (!isKilled && AppPreferences.userId && roll(2)) controller.leave()
    renewSession()
    // The old attempt is brought to its end after the session has changed and before he signs in
    // again, so that it doesn't run on beside the next one.
    await finish(sending)
    vi.advanceTimersByTime(10)
    signIn(backEnd)
    const kept = await reopen()
    log.push(kept ? 'opened again' : 'gone')
    if (!kept) {
      // No copy opened, so he does look at his list before filling in a new form. An order found
      // there ends the loop; with none there, `fillIn` below begins again.
      vi.advanceTimersByTime(15_000)
      const list = await listOrders()
      tellSeenOrders(list)
      isRecorded = list.length > 0
    }
    controller = kept ?? fillIn()
  }
  controller.leave()
  // Gives an order that is still on its way time to arrive, so that a late second one would be
  // counted too.
  vi.advanceTimersByTime(20_000)
  signIn(backEnd)
  // Exactly one: none would mean a lost order, two a double one. The message carries the seed and
  // the log of the rounds.
  expect((await listOrders()).length, `${seed}: ${log}`).toBe(1)
}

/** A thousand have been tried: `TRADES=1000 npx vitest run kept-order`. */
const trades = Number(process.env.TRADES ?? 25)

it.each(Object.keys(backEnds) as BackEnd[])(
  'no order that opens again becomes a second one, where the back end %s',
  async (backEnd) => {
    // The seed in a failure message is already multiplied: 15838 is the second trade. By default
    // the last of 25 is 197975.
    for (let seed = 1; seed <= trades; seed++) await trade(backEnd, seed * 7919)
  },
  3_600_000,
)
