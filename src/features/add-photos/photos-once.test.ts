/*
 * Plays random trades against a sandbox back end and checks that each record ends up with its
 * slips once, with their files, and that removed ones aren't sent. A trade opens a record and
 * then, visit by visit, changes a PhotoDraft, takes it over and attaches the images while requests
 * fail. All requests of the app pass through fetchSigned, which notes in held and sent what trade
 * later compares. These variables and the current sandbox are shared by the module, so trades must
 * run one after another.
 */
import { describe, expect, it, vi } from 'vitest'
import { dice, finish, mishaps } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { createOrder } from '../../backend/rest-client/orders'
import { getTruckBookings } from '../../backend/trucks/truck-graph-repo'
import { AppPreferences } from '../../core/app-preferences'
import { rememberKeyed } from '../../core/once/keyed-services'
import { objectKey } from '../../platform/object-store'
import { OrderDetailsController } from '../order-details/order-details-controller'
import { TruckDetailsController } from '../trucks/truck-details-controller'
import { PhotoDraft } from './photo-draft'

/**
 * Made once and used for all trades of their kind, so what earlier trades stored is still there.
 */
const backEnds = { 'knows keys': createSandbox(), 'knows no keys': createSandbox({ ignoresKeys: true }) }
type BackEnd = keyof typeof backEnds
let sandbox = backEnds['knows keys']

/**
 * Counts up over all trades, so that each sign-in has a number of its own.
 */
let mobile = 9_300_000_000

async function signIn(role: 'ca' | 'la', wish = {}): Promise<string> {
  const { token, user_id: userId } = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role, ...wish })
  Object.assign(AppPreferences, { apiToken: token, userId, userRole: role })
  return userId
}

async function openOrder() {
  // The second sign-in stays in AppPreferences, so the order is created as 'la', in keeping with
  // creator_role.
  const sides = { ca_id: await signIn('ca'), la_id: await signIn('la'), creator_role: 'la' }
  const deal = { commodity: '2', dispatch_date: '2024-03-05', total_amount: '125000' }
  const created = await finish(createOrder({ ...sides, ...deal }, 'home'))
  if (created.status !== 'done') throw new Error(created.status)
  const controller = new OrderDetailsController(created.value)
  return { controller, record: controller.order, attach: controller.attachment.run }
}

/** One that has no papers so far. */
async function openTruck() {
  await signIn('ca', { trucks: 9 })
  const bookings = await finish(getTruckBookings(1, 0))
  // If the bookings can't be read, there is nothing to go through, and the error below ends the
  // trade.
  for (const { status, logisticsId } of bookings.status === 'done' ? bookings.value.rows : []) {
    const controller = new TruckDetailsController(logisticsId)
    // Whether the booking has images is judged only after its details have been read.
    await finish(controller.booking.reload())
    if (status === 'approved' && controller.images.peek().length === 0)
      return { controller, record: controller.booking, attach: controller.attach }
  }
  throw new Error('There is no such truck')
}

/**
 * For each kind of record, how to open one and which request attaches its images, in the form that
 * the sandbox takes for its rules.
 */
const records = {
  order: { open: openOrder, attaching: { service: 'APP', path: '/order/append/images/*' } },
  truck: { open: openTruck, attaching: { service: 'GRAPHQL', operation: 'updateLogisticBooking' } },
}

const reading = [
  { service: 'APP', path: '/order/details/*' },
  { service: 'GRAPHQL', operation: 'getBookingDetails' },
]

/**
 * Finds the names of slips in a text: '/a/x-1.pdf' gives 'x-1.pdf'. A body that isn't a string
 * gives none.
 */
const keysIn = (text: unknown) => (typeof text === 'string' ? (text.match(/[\w-]+\.pdf/g) ?? []) : [])
const keysOf = (files: readonly { url: string }[]) => files.map(({ url }) => objectKey(url))

/** The slips that the record has, as the back end has told last, and all others that go out, by their keys. */
let held: string[] = []
let sent: string[] = []

/** The back end names each file by an address that is signed anew, and on a host of its own. */
async function fetchSigned(address: string, request?: RequestInit) {
  // Noted before the request goes out, as its reply may change held. Keys that the record already
  // has don't count as sent.
  sent.push(...keysIn(request?.body).filter((key) => !held.includes(key)))
  const reply = await sandbox.fetch(address, request)
  if (!reply.headers.get('content-type')?.includes('json')) return reply
  const text = await reply.text()
  // Other replies leave held as it was. The keys are taken from the text before the addresses are
  // replaced.
  if (/supporting_images|"images"/.test(text)) held = keysIn(text)
  // The time in the address changes from one reading to another, so the same file can't be
  // recognized by its url, only by its key.
  const signed = text.replace(/"[^"]*?([\w-]+\.pdf)[^"]*"/g, `"https://files.example/$1?signed=${Date.now()}"`)
  // Reading the text has used up the body of the reply, so a new one is made with the same status
  // and headers.
  return new Response(signed, reply)
}

/**
 * A trader adds slips, over a connection on which every second request meets with a mishap. Whenever he is back on the
 * photo page, he removes some of those that he finds there, as wrong or as attached already, and adds others.
 */
async function trade(backEnd: BackEnd, kind: keyof typeof records, seed: number) {
  localStorage.clear()
  sandbox = backEnds[backEnd]
  vi.stubGlobal('fetch', fetchSigned)
  if (backEnd === 'knows keys') for (const service of ['APP', 'GRAPHQL'] as const) rememberKeyed(service)
  const { open, attaching } = records[kind]
  const { controller, record, attach } = await open()
  await finish(record.reload())
  // Every choice below comes from this roll, so a seed repeats its trade as long as the order of
  // the rolls stays the same.
  const roll = dice(seed)
  const removed = new Set<string>()
  const told = new Set<string>()
  const log: string[] = []
  // Two to five visits.
  for (let visits = 2 + roll(4); visits > 0; visits--) {
    const { list, drop } = new PhotoDraft({ maximum: 8, images: controller.getWaiting() })
    for (const upload of list.files.peek()) {
      if (roll(2)) continue
      list.remove(upload)
      removed.add(objectKey(upload.url))
    }
    for (let count = roll(3); count > 0; count--) await finish(list.add(new File(['x'], 'slip.pdf')))
    const images = list.takeOver()
    drop()
    // The last visit is spared. Before the others, each request gets twelve rules for one use
    // each; where roll(2) gives 0, nothing is spread in, and the rule carries no mishap.
    for (const request of visits > 1 ? [attaching, ...reading] : [])
      for (let count = 0; count < 12; count++)
        await sandbox.call('POST', 'rules', { ...request, times: 1, ...(roll(2) && mishaps[roll(mishaps.length)]) })
    // Emptied right before attaching, so that the check sees only what this attempt sends, while
    // removed grows over all visits.
    sent = []
    const outcome = await finish(attach(images))
    log.push(`${images.length} ${outcome?.status}`)
    expect(
      sent.filter((key) => removed.has(key)),
      `${seed}, sent although removed: ${log}`,
    ).toEqual([])
    // Rules that weren't used up must not reach into the next visit.
    await sandbox.call('DELETE', 'rules')
    // Only a reported success is a promise: these keys must be in the record at the end, even if a
    // later visit took them out of a draft.
    if (outcome?.status === 'done') for (const key of keysOf(images)) told.add(key)
    vi.advanceTimersByTime([0, 8000, 15_000][roll(3)]!)
    if (roll(2)) await finish(record.renew!())
  }
  vi.advanceTimersByTime(15_000)
  await finish(record.renew!())
  const shown = keysOf(controller.images.peek())
  const objects: { key: string }[] = await sandbox.call('GET', 'objects')
  const stored = new Set(objects.map(({ key }) => key))
  expect(shown, `${seed}, what he reads: ${log}`).toEqual(held)
  // A slip attached twice would make the list longer than its set, such as 3 keys but 2 different
  // ones.
  expect(new Set(held).size, `${seed}, twice: ${log}`).toBe(held.length)
  expect(
    [...told].filter((key) => !held.includes(key)),
    `${seed}, lost: ${log}`,
  ).toEqual([])
  expect(
    held.filter((key) => !stored.has(key)),
    `${seed}, without a file: ${log}`,
  ).toEqual([])
}

/** A thousand have been tried: `TRADES=1000 npx vitest run photos-once`. */
const trades = Number(process.env.TRADES ?? 15)

describe.each(Object.keys(backEnds) as BackEnd[])('where the back end %s', (backEnd) => {
  it.each(Object.keys(records) as (keyof typeof records)[])(
    'his %s has the slips that he reads there, each once and with its file',
    async (kind) => {
      // Only these are faked: the clock moves when it is told to, while promises settle as usual.
      vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
      // A failure names the multiplied seed: the second trade reports 15838.
      for (let seed = 1; seed <= trades; seed++) await trade(backEnd, kind, seed * 7919)
      vi.useRealTimers()
    },
    3_600_000,
  )
})
