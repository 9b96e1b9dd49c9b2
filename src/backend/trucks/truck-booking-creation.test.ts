/*
 * Plays traders who book trucks in a sandbox back end over a bad connection, and checks that the
 * list ends up with exactly the trucks they wanted. One test makes random but repeatable trades,
 * one sends an error beside a booking, and the last group searches a list of more than 200 trucks.
 * `begin` must run first in each: it makes a new trader and sets the sandbox, the `fetch` and the
 * preferences that the other helpers share.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { dice, expectEnd, finish, mishaps } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { formattedDateFromDateTime, yyyyMMdd } from '../../core/dates'
import { rememberKeyed } from '../../core/once/keyed-services'
import { Submit } from '../../core/once/submit'
import { createTruckBookingCreation, type TruckWish, tellSeenBookings } from './truck-booking-creation'
import { createTruckBooking, getTruckBookings } from './truck-graph-repo'

/**
 * The second one ignores the key that comes with a booking, so a repeated request would book a
 * second truck there. The app has to find out from the list whether the first one arrived.
 */
const backEnds = { 'knows keys': createSandbox(), 'knows no keys': createSandbox({ ignoresKeys: true }) }
type BackEnd = keyof typeof backEnds
let sandbox = backEnds['knows keys']

const requests = ['createBooking', 'getBookingList'].map((operation) => ({ service: 'GRAPHQL', operation }))

/**
 * Counted up, because the sandboxes outlive a trade: each trader starts with a number of his own.
 */
let mobile = 9_500_000_000

/** A trader with ten bookings, so that his list begins a second page, and what he needs in two weeks. */
async function begin(backEnd: BackEnd): Promise<TruckWish> {
  localStorage.clear()
  sandbox = backEnds[backEnd]
  vi.stubGlobal('fetch', sandbox.fetch)
  const { token, user_id: userId } = await sandbox.call('POST', 'traders', {
    mobile: `${mobile++}`,
    role: 'la',
    trucks: 10,
  })
  Object.assign(AppPreferences, { apiToken: token, userId, userRole: 'la' })
  if (backEnd === 'knows keys') rememberKeyed('GRAPHQL')
  // `listTrucks` tells the wanted trucks from the ten he starts with by this day alone.
  const dispatchDate = formattedDateFromDateTime(new Date(Date.now() + 14 * 86_400_000), yyyyMMdd)
  return { userId, variantId: 5, weight: 9, commodityId: 2, sourceId: '102', targetId: '101', dispatchDate }
}

async function listTrucks(wish: TruckWish) {
  // Two pages of ten are enough: ten trucks from the start and at most three wanted ones make 13.
  const pages = [await finish(getTruckBookings(1, 0)), await finish(getTruckBookings(2, 10))]
  const rows = pages.flatMap((page) => (page.status === 'done' ? page.value.rows : []))
  tellSeenBookings(rows)
  return rows.filter(({ dispatchDate }) => dispatchDate === wish.dispatchDate).length
}

/**
 * Two or three equal trucks for one day, over a connection on which every second request meets with a mishap. The trader
 * taps again, begins anew, closes the app or looks into his list, until he knows of each truck that it is booked.
 */
async function trade(backEnd: BackEnd, seed: number) {
  const wish = await begin(backEnd)
  const roll = dice(seed)
  const wanted = 2 + roll(2)
  const log: string[] = []
  for (let booked = 0; booked < wanted; ) {
    expectEnd(log)
    // A new creation in each round stands for a form that is opened anew; what is still in doubt
    // from the round before must be known without it.
    const creation = createTruckBookingCreation()
    const { run: tap } = new Submit(() => creation.run(wish))
    if (roll(2)) await finish(creation.prepare(wish))
    for (let taps = 1 + roll(3); taps > 0; taps--) {
      // Each tap meets up to twelve prepared answers per operation, about half of them mishaps.
      // After 30 log entries no more are set, so that the trade comes to an end.
      for (const request of log.length < 30 ? requests : [])
        for (let count = 0; count < 12; count++)
          await sandbox.call('POST', 'rules', { ...request, times: 1, ...(roll(2) && mishaps[roll(mishaps.length)]) })
      // Of two taps at once only the first may run; the second gets undefined.
      const [outcome, second] = await finish(Promise.all([tap(), tap()]))
      expect(second).toBeUndefined()
      // Mishaps that weren't used up would otherwise hit the look into the list below.
      await sandbox.call('DELETE', 'rules')
      log.push(`${outcome?.status} ${creation.getNotice(wish)}`)
      vi.advanceTimersByTime(8000)
      if (outcome?.status === 'done') {
        booked += 1
        break
      }
      // Who reads "failed" may book again, so at that moment the list must hold no truck that he
      // doesn't know of.
      if (creation.getNotice(wish) === 'failed')
        expect(await listTrucks(wish), `${seed}, told that it failed: ${log}`).toBe(booked)
    }
    creation.leave()
    // A round can end with a truck that is booked but not counted. In about a third of the rounds
    // he finds it in his list; otherwise the next round has to settle the same wish without
    // booking another.
    if (!roll(3)) booked = await listTrucks(wish)
  }
  vi.advanceTimersByTime(10_000)
  expect(await listTrucks(wish), `${seed}: ${log}`).toBe(wanted)
}

/** A thousand have been tried: `TRADES=1000 npx vitest run truck-booking-creation`. */
const trades = Number(process.env.TRADES ?? 10)

it.each(Object.keys(backEnds) as BackEnd[])(
  'no truck is booked twice, lost or misreported, where the back end %s',
  async (backEnd) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
    // The seeds are the same in each run (7919, 15838 and so on), so a trade that fails can be
    // repeated.
    for (let seed = 1; seed <= trades; seed++) await trade(backEnd, seed * 7919)
    vi.useRealTimers()
  },
  3_600_000,
)

it('a truck that is named beside an error is booked', async () => {
  const wish = await begin('knows keys')
  const errors = [{ message: 'No message could be sent', path: ['createBooking', 'id'] }]
  // The error concerns `id` alone; the booking is recognised by its `logistics_id`.
  await sandbox.call('POST', 'rules', { ...requests[0], reply: { errors } })
  const creation = createTruckBookingCreation()
  expect(await creation.run(wish)).toMatchObject({ status: 'done' })
  creation.leave()
  await sandbox.call('DELETE', 'rules')
  expect(await getTruckBookings(1, 0)).toMatchObject({ value: { total: 11 } })
})

describe('who has booked 200 trucks', () => {
  let wish: TruckWish
  const count = async () => {
    let equal = 0
    // Thirty pages of ten reach 300 rows, more than the 252 that a test here can come to: 10 from
    // the start, 1 equal, 200 and 40 others, and 1 by tap.
    for (let page = 1; page <= 30; page++) {
      const outcome = await getTruckBookings(page, 0)
      if (outcome.status !== 'done') throw new Error(outcome.status)
      equal += outcome.value.rows.filter(({ dispatchDate }) => dispatchDate === wish.dispatchDate).length
    }
    return equal
  }
  const book = async (dispatchDate: string, times: number) => {
    const { variantId: variant_id, commodityId: commodity_id, userId: user_id } = wish
    const places = { source_district_id: wish.sourceId, target_district_id: wish.targetId }
    const truck = { variant_id, commodity_id, user_id, ...places, dispatch_date: dispatchDate }
    // This goes past the creation, so no wish is noted, and a fresh key each time makes every
    // truck a separate one.
    for (; times > 0; times--) await createTruckBooking(truck, crypto.randomUUID())
  }
  const tap = async () => {
    const creation = createTruckBookingCreation()
    const outcome = await finish(creation.run(wish))
    creation.leave()
    return outcome.status
  }

  beforeEach(async () => {
    wish = await begin('knows no keys')
    // An equal truck from earlier, buried under 200 others. It must not be taken for the one that
    // is booked by tap.
    await book(wish.dispatchDate, 1)
    await book('2030-01-01', 200)
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
    // On his line, each page takes more than half a second.
    const { fetch } = sandbox
    vi.stubGlobal('fetch', (...request: Parameters<typeof fetch>) => after(600).then(() => fetch(...request)))
    // Vitest runs the returned function after each test.
    return async () => {
      vi.useRealTimers()
      await sandbox.call('DELETE', 'rules')
    }
  })

  it('books another one', async () => {
    expect(await tap()).toBe('done')
    vi.stubGlobal('fetch', sandbox.fetch)
    expect(await count()).toBe(2)
  })

  it.each([
    { name: 'has arrived is found below 40 newer ones', mishap: { lost: true }, atOnce: 2 },
    { name: 'hasn’t arrived is booked now, though an old one looks like it', mishap: { status: 500 }, atOnce: 1 },
  ])('one of which nobody could tell and that $name', async ({ mishap, atOnce }) => {
    await sandbox.call('POST', 'rules', { ...requests[0], ...mishap, times: 1 })
    // Three requests for the list pass and the later ones fail, so the tap can't find out what
    // became of the truck and must not claim that it is booked.
    for (let pages = 3; pages > 0; pages--) await sandbox.call('POST', 'rules', { ...requests[1], times: 1 })
    await sandbox.call('POST', 'rules', { ...requests[1], status: 500 })
    expect(await tap()).not.toBe('done')
    await sandbox.call('DELETE', 'rules')
    vi.stubGlobal('fetch', sandbox.fetch)
    // The old equal truck is always there: with the lost reply the new one has arrived too, which
    // makes 2; with status 500 it hasn't, which leaves 1.
    expect(await count()).toBe(atOnce)
    await book('2030-01-02', 40)
    vi.advanceTimersByTime(60_000)
    expect(await tap()).toBe('done')
    // Two in either case: the truck that had arrived was found and not booked again, the other one
    // was booked now.
    expect(await count()).toBe(2)
  })
})
