/*
 * Checks the commodity picker without a screen: when a search is sent, which answer counts, what
 * state a reply leads to, and what the taps leave chosen. fetch is one shared mock that each test
 * feeds with replies, and the clock is faked, so the wait before a search passes only when a test
 * moves it on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CommodityPickerModel } from '../../backend/records/commodity-picker-model'
import { AppPreferences } from '../../core/app-preferences'
import { switchLanguage } from '../../texts/localization'
import { CommodityPickerController } from './commodity-picker-controller'

const server = vi.fn<(url: string) => Promise<Response>>()
vi.stubGlobal('fetch', server)

/**
 * Puts all the ids into a single category; shownIds flattens the categories again for comparison.
 */
const categories = (...ids: number[]) => ({ data: [{ commodities: ids.map((id) => ({ id })) }] })
const answer = (reply: object, status = 200) => new Response(JSON.stringify(reply), { status })
const commodity = (id: number): CommodityPickerModel => ({ id, categoryMap: {}, commodityMap: {}, imageUrl: '' })

const openPicker = (isSingleSelection = false) =>
  new CommodityPickerController({ isSingleSelection, screen: 'profile' })
const shownIds = ({ commodities }: CommodityPickerController) =>
  commodities.value.value.flatMap((category) => category.commodities.map(({ id }) => id))

beforeEach(async () => {
  vi.useFakeTimers()
  // Drops both the counted calls and any replies still queued from the test before.
  server.mockReset()
  AppPreferences.analyticsDisabled = true
  await switchLanguage('en')
})
afterEach(() => vi.useRealTimers())

test('the answer to an older search never replaces a newer one', async () => {
  // Keeps the means to answer each request, in the order of sending, so that the newer one can be
  // answered first.
  const answers: ((response: Response) => void)[] = []
  server.mockImplementation(() => new Promise((give) => answers.push(give)))
  const picker = openPicker()
  for (const text of ['on', 'onion']) {
    picker.search(text, false)
    // Just as long as the picker waits, so both texts are really sent.
    await vi.advanceTimersByTimeAsync(400)
  }
  answers[1]!(answer(categories(2)))
  // Moves no time on, but lets the promises behind the answer run.
  await vi.advanceTimersByTimeAsync(0)
  answers[0]!(answer(categories(2, 7)))
  await vi.advanceTimersByTimeAsync(0)
  expect(server.mock.calls[1]![0]).toContain('search=onion')
  expect(shownIds(picker)).toEqual([2])
})

test('a text that goes on changing is asked for once', async () => {
  server.mockImplementation(async () => answer(categories(2)))
  const picker = openPicker()
  for (const text of ['o', 'on', 'oni']) {
    picker.search(text, false)
    // Shorter than the wait of 400, so each new text drops the timer of the one before, and only
    // 'oni' lives to be sent.
    await vi.advanceTimersByTimeAsync(300)
  }
  await vi.advanceTimersByTimeAsync(400)
  expect(server).toHaveBeenCalledTimes(1)
})

test('a search that fails shows no rows of another one, and can be tried again', async () => {
  server.mockResolvedValueOnce(answer(categories(1, 2)))
  const { commodities } = openPicker()
  await commodities.getCommodityList()
  server.mockResolvedValueOnce(answer({}, 500))
  await commodities.getCommodityList('onion')
  expect(commodities.state.value).toBe('failed')

  server.mockResolvedValueOnce(answer(categories(2)))
  // The retry repeats the search that failed, not the full list that had loaded before it.
  await commodities.retry()
  expect(server.mock.lastCall![0]).toContain('search=onion')
  expect(commodities.state.value).toBe('ready')
})

// A reply without data is a failure unless its code is 80; an empty data array counts as empty.
test.each([
  [{ response_code: 80 }, 'empty'],
  [{ data: [] }, 'empty'],
  [{ response_code: 81, ui_message: 'Not now' }, 'failed'],
  [{}, 'failed'],
])('a search that is answered with %j is %s', async (reply, state) => {
  server.mockResolvedValueOnce(answer(reply))
  const { commodities } = openPicker()
  await commodities.getCommodityList('onion')
  expect(commodities.state.value).toBe(state)
})

// With one choice a tap replaces what was chosen, and tapping it again keeps it. With several a
// tap adds or removes: 1 and 2, then taps on 1 and 3, leave 2 and 3.
test.each([
  ['one', true, [], [], [], 'CONTINUE'],
  ['one', true, [1], [], [1], 'CONTINUE'],
  ['one', true, [1], [1], [1], 'CONTINUE'],
  ['one', true, [1], [2, 3], [3], 'CONTINUE'],
  ['several', false, [], [], [], 'Select Commodity'],
  ['several', false, [], [4], [4], 'SELECT 1 COMMODITY'],
  ['several', false, [1, 2], [1, 3], [2, 3], 'SELECT 2 COMMODITIES'],
  ['several', false, [1], [1], [], 'Select Commodity'],
] as const)('choosing %s (%s): %j, then taps on %j, give %j', (_, isSingleSelection, before, taps, chosen, title) => {
  // Both kinds of preselection are passed in, and the controller has to take the one that fits the
  // mode.
  const picker = new CommodityPickerController({
    screen: 'profile',
    isSingleSelection,
    preSelectedItem: before.map(commodity)[0],
    preSelectedItemsList: before.map(commodity),
  })
  for (const id of taps) picker.choice.select(commodity(id))
  expect(picker.buttonTitle).toBe(title)
  expect(picker.submit().map(({ id }) => id)).toEqual(chosen)
})
