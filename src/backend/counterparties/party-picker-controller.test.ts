/*
 * Drives PartyPickerController and its PagedList against a stubbed fetch and an in-memory
 * database, then checks which rows are listed, how they are counted and which pages were asked
 * for. Requests end in the server mock, which by default cuts pages of ten out of 25 made-up
 * traders. What a test receives online is kept in the database and answers its later offline
 * steps, so the order of steps within a test matters. Database, mock, connection and preferences
 * are set back before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import { endChange } from '../../core/loading/changes'
import { DatabaseHelper } from '../database/database-helper'
import { connectInMemory } from '../database/memory-connection'
import { saveFilter } from './counterparty-filter'
import { PartyPickerController } from './party-picker-controller'

// Has to stand before the first clearDatabase in beforeEach, so that no test opens another
// database.
DatabaseHelper.connect = connectInMemory

const names = (en: string, hi: string) => ({ default_lang: en, en, hi })
/**
 * The commodity id follows from the party's: party 1 has 17, party 2 has 27. The filter test
 * relies on this to find one party by commodity.
 */
const party = (id: number, changes: object = {}) => ({
  user_id: String(id),
  first_name: `Trader ${id}`,
  business_items: [{ id: id * 10 + 7, commodity_name: names('Onion', 'प्याज़') }],
  ca_rating: '0.0',
  la_rating: '0.0',
  pending_amount: '0.0',
  ...changes,
})
/**
 * Makes pages of 10, 10 and 5, so the third page is short and the fourth is empty.
 */
const everybody = Array.from({ length: 25 }, (_, index) => party(index + 1))

/** Answers with the page that is asked for, of whoever's name contains the search text. */
function answer(url: URL, parties: object[] = everybody) {
  // The text is sought in the whole record's JSON. "Trader 2" occurs in the names of 2 and 20 to
  // 25, which makes seven.
  const found = parties.filter((one) => JSON.stringify(one).includes(url.searchParams.get('search') ?? ''))
  // Pages count from 1: page 3 gives slice(20, 30), the last five. Page 0 would give an empty
  // slice instead of an error, so a wrong page number has to be looked for in the recorded calls.
  const end = Number(url.searchParams.get('page')) * 10
  return Response.json({ response_code: 80, data: { count: found.length, results: found.slice(end - 10, end) } })
}

const server = vi.fn<(url: URL) => Response | Promise<Response>>()
vi.stubGlobal('fetch', async (url: string) => server(new URL(url, location.href)))

const idsOf = ({ parties }: PartyPickerController) => parties.rows.value.map(({ userId }) => Number(userId))
/**
 * Search text and page number are joined without a space: "Trader 21" is page 1 of "Trader 2", and
 * a bare "1" is page 1 of everybody.
 */
const asked = () =>
  server.mock.calls.map(([url]) => `${url.searchParams.get('search') ?? ''}${url.searchParams.get('page')}`)

beforeEach(async () => {
  await DatabaseHelper.clearDatabase()
  // The reset also drops one-time answers that an earlier test left unused, and with them the
  // default answer, which is therefore set again.
  server.mockReset().mockImplementation((url) => answer(url))
  isOnline.value = true
  AppPreferences.userRole = 'ca'
  AppPreferences.agentsFilterData = ''
  AppPreferences.loaderOrBuyerTotalCount = 0
})

// The first search puts 2 and 20 to 25 on the phone, the reload adds 1 to 10. The page that fails
// with a 500 is then made up for by the phone with the six that the list lacks.
test('nobody is missing or there twice, whatever fails on the way', async () => {
  await new PartyPickerController().search('Trader 2')
  const controller = new PartyPickerController()
  await controller.parties.reload()
  server.mockResolvedValueOnce(new Response('', { status: 500 }))
  await controller.parties.loadMore()
  isOnline.value = false
  await controller.parties.loadMore()
  // On the phone are the first page and those who were searched for.
  expect(idsOf(controller)).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 20, 21, 22, 23, 24, 25])
  // The phone has 16 of 25 and nothing further to give. That must be reported as offline and not
  // taken for the end of the list.
  await controller.parties.loadMore()
  expect(controller.parties.failure.value?.reason).toBe('offline')
  isOnline.value = true
  // The page that came from the phone isn't counted as one of the back end's, so page 2 is asked
  // for next. It brings 20 a second time, which must not be listed twice. Sorting is needed below
  // because 20 to 25 already stand before 11 to 19.
  await controller.parties.retry()
  await controller.parties.loadMore()
  expect(idsOf(controller).toSorted((one, other) => one - other)).toEqual(everybody.map((_, index) => index + 1))
  expect(controller.parties.isComplete.value).toBe(true)
})

test("a list that began with the phone's copy is the back end's once it is renewed, wherever he reads", async () => {
  const controller = new PartyPickerController()
  const { parties } = controller
  // The online round stores 1 to 20, the offline round builds the list from that copy.
  for (const online of [true, false]) {
    isOnline.value = online
    await parties.reload()
    await parties.loadMore()
  }
  isOnline.value = true
  // The window shows two rows, at first the last two of twenty, and moves up by two until it
  // reaches the top.
  let top = 18
  parties.getRowsInWindow = () => parties.rows.peek().slice(top, top + 2)
  // The reversed order tells renewed rows from those of the phone's copy, which began with 1.
  server.mockImplementation((url) => answer(url, everybody.toReversed()))
  endChange()
  parties.keepCurrent()
  for (; top >= 0; top -= 2) {
    await vi.waitUntil(() => !parties.isBeingReplaced)
    parties.comeNear()
  }
  await vi.waitUntil(() => !parties.isBeingReplaced)
  while (!parties.isComplete.value) await parties.loadMore()
  expect(idsOf(controller)).toEqual(everybody.map((_, index) => 25 - index))
  // Had the pages from the phone still been subtracted during the renewal, the first page after
  // two of them would have been asked for as 0 - 2 + 1 = -1.
  expect(asked().filter((page) => Number(page) < 1)).toEqual([])
})

test('whoever was added while he searched stands among everybody', async () => {
  const controller = new PartyPickerController()
  const { parties } = controller
  await controller.search('Trader 2')
  parties.getRowsInWindow = () => parties.rows.peek()
  // Clears the text without reloading. The renewal then meets a query other than the one the list
  // was loaded with, gives up and starts a reload.
  parties.addedTo.listen(() => (controller.searchText = ''))
  server.mockClear()
  endChange('party')
  parties.keepCurrent()
  await vi.waitUntil(() => !parties.isBeingReplaced)
  expect(idsOf(controller)).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10])
  // One request in all: the renewal that was given up asks for nothing, and the reload asks for
  // page 1 without a search.
  expect(asked()).toEqual(['1'])
})

// The user is a "ca", so both parties are "la", whether the role is missing or written in
// capitals. The offline round checks that the stored copy gives the same.
test('a counterparty is on the other side of the market, and nobody without an id is listed', async () => {
  const parties = [party(1), party(2, { role: 'LA' }), party(3, { user_id: null })]
  server.mockImplementation((url) => answer(url, parties))
  const controller = new PartyPickerController()
  for (const online of [true, false]) {
    isOnline.value = online
    await controller.parties.reload()
    expect(controller.parties.rows.value.map(({ userId, role }) => [userId, role])).toEqual([
      ['1', 'la'],
      ['2', 'la'],
    ])
  }
})

// A reply without results is a failure even if it has a count, while an empty list of results is
// an answer even without one.
test.each([
  [{}, 'failed'],
  [{ count: 25 }, 'failed'],
  [{ results: [] }, 'empty'],
])('a list whose first page came as %j is %s', async (data, state) => {
  server.mockResolvedValue(Response.json({ response_code: 80, data }))
  const controller = new PartyPickerController()
  await controller.parties.reload()
  expect(controller.parties.state.value).toBe(state)
})

test("a list that the back end doesn't count goes on until an empty page comes", async () => {
  server.mockImplementation(async (url) => {
    const { data } = await (await answer(url)).json()
    return Response.json({ response_code: 80, data: { results: data.results } })
  })
  const controller = new PartyPickerController()
  await controller.parties.reload()
  // Far more calls than there are pages: once the empty fourth page has come, the others ask for
  // nothing.
  for (const _ of everybody) await controller.parties.loadMore()
  const { total, failure } = controller.parties
  expect([idsOf(controller).length, total.value, failure.value, asked()]).toEqual([
    25,
    25,
    undefined,
    ['1', '2', '3', '4'],
  ])
})

test('those who were only searched for are counted without a network', async () => {
  await new PartyPickerController().search('Trader 2')
  isOnline.value = false
  const { parties } = new PartyPickerController()
  await parties.reload()
  // A search says nothing about how many there are in all, so the total is the number stored: 2
  // and 20 to 25.
  expect(parties.total.value).toBe(7)
})

test('a late answer to an older search neither shows nor skips a page of the newer', async () => {
  const controller = new PartyPickerController()
  let answerLate = () => {}
  // Holds back the first answer until answerLate is called, after the newer search has finished.
  server.mockImplementationOnce((url) => new Promise((give) => (answerLate = () => give(answer(url)))))
  const older = controller.search('Trader 2')
  // Makes sure that the held answer goes to the older search before the newer one sends its
  // request.
  await vi.waitFor(() => expect(server).toHaveBeenCalledTimes(1))
  await controller.search('Trader')
  answerLate()
  await older
  await controller.parties.loadMore()
  expect(idsOf(controller)).toHaveLength(20)
  // After the late answer the newer search goes on with its page 2, neither repeating page 1 nor
  // jumping to page 3.
  expect(asked()).toEqual(['Trader 21', 'Trader1', 'Trader2'])
})

test('without a network a counterparty is the same as with one', async () => {
  const whole = party(1, {
    role: 'la',
    la_rating: '4.0',
    ca_rating: '3.75',
    is_mq: 1,
    zorvi_assured: true,
    has_invalid_number: '1',
    is_farmer: false,
    pending_amount: '250.5',
    district: {
      district_id: '102',
      city_name: names('Lasalgaon', 'लासलगाँव'),
      state_name: names('Maharashtra', 'महाराष्ट्र'),
    },
    virtual_account: { account_number: '0012', ifsc: 'ZRV0001', holder_name: 'Sunil', is_visible: 'True' },
  })
  server.mockImplementation((url) => answer(url, [whole, party(2)]))
  const controller = new PartyPickerController()
  await controller.parties.reload()
  const received = controller.parties.rows.value
  isOnline.value = false
  await controller.parties.reload()
  // A different array proves that the list was read again from the phone and not merely left
  // standing.
  expect(controller.parties.rows.value).not.toBe(received)
  expect(controller.parties.rows.value).toEqual(received)
  expect(controller.parties.total.value).toBe(2)
})

const district = (id: string) => ({ district: { district_id: id } })
const commodity = (id: number) => ({ id, categoryMap: {}, commodityMap: {}, imageUrl: '' })
const place = (districtId: string) => ({ districtId, cityName: {}, stateName: {} })

test.each([
  ['who owe something', { paymentDue: true }, [2]],
  ['who owe nothing', { paymentDue: false }, [1, 3]],
  ['with a commodity', { commodity: commodity(17) }, [1]],
  ['from a place', { location: place('102') }, [2, 3]],
  ['from a place who owe nothing', { location: place('102'), paymentDue: false }, [3]],
])('the filter finds those %s, in the tab alone', async (_, filter, ids) => {
  const parties = [party(1), party(2, { ...district('102'), pending_amount: '9.5' }), party(3, district('102'))]
  server.mockImplementation((url) => answer(url, parties))
  // Loads without a filter to fill the phone's copy. Both lists below are read from it offline, so
  // it is the search on the phone that has to apply the filter.
  await new PartyPickerController().parties.reload()
  isOnline.value = false
  saveFilter(filter)
  const [tab, picker] = [new PartyPickerController(true), new PartyPickerController()]
  await Promise.all([tab.parties.reload(), picker.parties.reload()])
  expect(idsOf(tab)).toEqual(ids)
  expect(idsOf(picker)).toEqual([1, 2, 3])
})

// The pages send 10, 4, 8 and 3 rows, together the 25 of the count. The two nulls can't be listed
// but count as sent; with the 23 readable rows alone the list would wait for a fifth page.
test('the list goes on to the last of them, however many a page brings', async () => {
  const pages = [
    everybody.slice(0, 10),
    everybody.slice(10, 14),
    [null, null, ...everybody.slice(16, 22)],
    everybody.slice(22),
  ]
  server.mockImplementation((url) =>
    Response.json({ response_code: 80, data: { count: 25, results: pages[Number(url.searchParams.get('page')) - 1] } }),
  )
  const { parties } = new PartyPickerController()
  await parties.reload()
  for (const _ of pages) await parties.loadMore()
  expect([parties.rows.value.length, parties.isComplete.value, server.mock.calls.length]).toEqual([23, true, 4])
})
