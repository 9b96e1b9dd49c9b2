/*
 * Runs the details controller against a sandbox back end that takes the place of fetch. Each test
 * signs in a fresh buyer with trucks of his own, and rules posted to the sandbox then lose, fail,
 * hold or replace single replies. The tests guard two things above all: papers that someone else
 * has stored aren't lost when new ones are attached, and a party that was named isn't undone by an
 * older or emptier answer.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { getTruckCounterparty, writeTruckPlace } from '../../backend/trucks/truck-booking'
import { getTruckBookings, setTruckPapers } from '../../backend/trucks/truck-graph-repo'
import { truckNews } from '../../backend/trucks/truck-news'
import { AppPreferences } from '../../core/app-preferences'
import { storedUpload } from '../../core/upload-list'
import { TruckDetailsController } from './truck-details-controller'

const sandbox = createSandbox()
/**
 * Counted up for each trader made, so that no two of them share a number.
 */
let mobile = 9_400_000_000
let buyer: { user_id: string; token: string }

beforeEach(async () => {
  vi.stubGlobal('fetch', sandbox.fetch)
  // The sandbox outlives a single test, so rules left by the one before have to go first.
  await sandbox.call('DELETE', 'rules')
  buyer = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca', parties: 3, trucks: 5 })
  Object.assign(AppPreferences, {
    apiToken: buyer.token,
    userId: buyer.user_id,
    userRole: 'ca',
    logisticCounterPartyAdditionEnabled: true,
  })
})

async function listTrucks() {
  const list = await getTruckBookings(1, 0)
  if (list.status !== 'done') throw new Error(list.status)
  return list.value.rows
}

/**
 * Opens trucks of the given status one by one until one has papers, or has none, as asked.
 * Throwing at the end keeps a test from going on with an unsuitable truck.
 */
async function openTruck(status: string, hasPapers = false) {
  for (const { logisticsId } of (await listTrucks()).filter((row) => row.status === status)) {
    const controller = new TruckDetailsController(logisticsId)
    await controller.booking.reload()
    if (controller.images.value.length > 0 === hasPapers) return { controller, logisticsId }
  }
  throw new Error('There is no such truck')
}

const urlsOf = ({ images }: TruckDetailsController) => images.value.map(({ url }) => url)
/**
 * These two pick out the requests that a rule applies to; each test spreads one of them and adds
 * what is to happen.
 */
const update = { service: 'GRAPHQL', operation: 'updateLogisticBooking' }
const read = { service: 'GRAPHQL', operation: 'getBookingDetails' }

test('papers that the other side has added meanwhile stay, and each is there once', async () => {
  const { controller, logisticsId } = await openTruck('approved', true)
  const [first] = urlsOf(controller)
  // Stored past the controller, which still knows just the first paper.
  await setTruckPapers(logisticsId, ['/theirs', first!])
  await sandbox.call('POST', 'rules', { ...update, lost: true, times: 1 })
  const images = ['/one', '/two'].map(storedUpload)
  expect(await controller.attach(images)).toMatchObject({ status: 'unanswered' })
  // After the unanswered try the list is unchanged and both images wait, so that the same call can
  // be repeated.
  expect([urlsOf(controller), controller.waitingImages.value]).toEqual([[first], images])
  expect(await controller.attach(images)).toMatchObject({ status: 'done' })
  expect(controller.waitingImages.value).toEqual([])
  await controller.booking.reload()
  // The new papers come first, then those stored meanwhile. Though sent twice, /one and /two are
  // each there once.
  expect(urlsOf(controller)).toEqual(['/one', '/two', '/theirs', first])
})

test('without knowing which papers there are, none is sent', async () => {
  const { controller } = await openTruck('approved')
  await sandbox.call('POST', 'rules', { ...read, status: 500 })
  expect(await controller.attach([storedUpload('/one')])).toMatchObject({ status: 'failed' })
  const requests: { operation: string }[] = await sandbox.call('GET', 'requests')
  // The last request is the reading that failed, so no update followed it.
  expect(requests.at(-1)?.operation).toBe('getBookingDetails')
})

test('the other side can be named while the truck can still come', async () => {
  const { controller, logisticsId } = await openTruck('pending')
  const booking = controller.booking.value.value!
  const named = ['pending', 'approved', 'rejected', 'cancelled', 'lost'].filter((status) =>
    controller.canNameParty({ ...booking, status }),
  )
  expect(named).toEqual(['pending', 'approved'])
  // Three is the number of parties the buyer was made with. The count arrives on its own, hence
  // the wait.
  await vi.waitFor(() => expect(controller.agentCount.value.value).toBe(3))
  // That reply says nothing of whether he may be offered a truck.
  expect(AppPreferences.logisticCardEnabled).toBe(true)

  // Newly made and thus none of the buyer's parties. The refusal must also leave the booking
  // without a counterparty.
  const stranger = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'la' })
  expect(await controller.nameParty(readUserAgentModel(stranger))).toMatchObject({ status: 'refused' })
  expect(getTruckCounterparty(controller.booking.value.value!)).toBeUndefined()

  // Borrowed from another truck in the list, as this one has no party yet.
  const { userId } = (await listTrucks()).map(getTruckCounterparty).find((party) => party)!
  await controller.nameParty(readUserAgentModel({ user_id: userId, first_name: 'Anil', is_mq: true }))
  expect(getTruckCounterparty(controller.booking.value.value!)).toMatchObject({
    fullName: 'Anil',
    isManagedClient: true,
  })
  // Read anew from the back end, to show that the party was stored and not just set in the
  // controller. The place comes from there too, since the record that was passed held none.
  const row = (await listTrucks()).find((other) => other.logisticsId === logisticsId)!
  const party = getTruckCounterparty(row)!
  expect(party.userId).toBe(userId)
  expect(writeTruckPlace(party.place, 'list')).toMatch(/^\S+, \S+/)
})

test('whom he has named stays, though an older answer comes later, and the next one leaves him out', async () => {
  const { controller, logisticsId } = await openTruck('pending')
  const { userId } = (await listTrucks()).map(getTruckCounterparty).find((party) => party)!
  const nameOf = () => getTruckCounterparty(controller.booking.value.value!)?.userId
  // Holds back one reading, so that its answer is older than the naming that follows.
  await sandbox.call('POST', 'rules', { ...read, hold: true, times: 1 })
  const renewal = controller.booking.renew!()
  // The renewal must have reached the sandbox before the party is named, or its answer wouldn't be
  // the older one.
  await vi.waitFor(async () =>
    expect((await sandbox.call('GET', 'requests')).at(-1).operation).toBe('getBookingDetails'),
  )
  await controller.nameParty(readUserAgentModel({ user_id: userId, role: 'la', first_name: 'Anil' }))
  // Removing the rules lets the held answer go, and the renewal can end.
  await sandbox.call('DELETE', 'rules')
  await renewal
  expect(nameOf()).toBe(userId)

  // This reading starts after the naming and still has no supplier. The named party has to stay
  // both in the controller and in the news sent to listeners.
  await sandbox.call('POST', 'rules', { ...read, reply: { data: { getBookingDetails: { supplier: null } } } })
  const news = vi.fn()
  const stop = truckNews.listen(news)
  await controller.booking.renew!()
  stop()
  expect(nameOf()).toBe(userId)
  expect(news).toHaveBeenLastCalledWith(expect.objectContaining({ logisticsId, supplier: expect.anything() }))
})

test('papers that the latest answer leaves out are not replaced', async () => {
  const { controller, logisticsId } = await openTruck('approved', true)
  const papers = urlsOf(controller)
  // The reply has null in place of the papers, though the controller has already seen some.
  await sandbox.call('POST', 'rules', { ...read, reply: { data: { getBookingDetails: { supporting_images: null } } } })
  await controller.attach([storedUpload('/one')])
  await sandbox.call('DELETE', 'rules')
  // A second controller has no memory of the earlier papers, so what it shows is what was really
  // stored.
  const later = new TruckDetailsController(logisticsId)
  await later.booking.reload()
  expect(urlsOf(later)).toEqual(['/one', ...papers])
})
