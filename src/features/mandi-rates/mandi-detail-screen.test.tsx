/*
 * Opens the page of one mandi, lets a later price trend arrive, and checks which price stands on
 * top and which day stays picked. The request is mocked, while the readers, controller and page
 * are real. An answer has to be set before the page loads or is told of a change.
 */
import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { App } from '../../app'
import { readMandiPage } from '../../backend/mandi-rates/mandi'
import { readPriceTrend } from '../../backend/mandi-rates/price-trend'
import { getPriceTrend } from '../../backend/rest-client/mandi-rates'
import { AppPreferences } from '../../core/app-preferences'
import type { JsonMap } from '../../core/json-readers'
import { showChange } from '../../core/loading/changes'
import { done } from '../../core/outcome'
import { pageStack } from '../../navigation/page-stack'
import { switchLanguage } from '../../texts/localization'
import { MandiDetailScreen } from './mandi-detail-screen'

// Vitest moves this call above the imports, so the controller gets the mock as well.
vi.mock('../../backend/rest-client/mandi-rates', () => ({ getPriceTrend: vi.fn() }))

/** The prices of these days of March, the newest first. */
function answerWith(days: readonly number[]) {
  // The modal price is a hundred times the day, so ₹1,600 can only be the 16th. Days need two
  // digits, as they are not padded.
  const data = days.map((day) => ({ arrival_date: `2024-03-${day}`, cost: '900-9000', modal_price: day * 100 }))
  vi.mocked(getPriceTrend).mockResolvedValue(done(readPriceTrend({ data })))
}

/**
 * Agrees with the trend's 15 March in date, price and range, so the head may follow the trend. A
 * difference in one of them keeps it at the tapped price.
 */
const listed = { arrival_date: '2024-03-15', modal_price: 1500, min_price: 900, max_price: 9000 }

const host = document.createElement('div')
const chart = () => host.querySelector<HTMLInputElement>('[data-testid=price_chart]')!

/** Comes to the page from the list of mandis, where one of them stands like this. */
async function openFrom(row: JsonMap) {
  // Removes the page that beforeEach has opened, so a test that opens its own gets a new
  // controller.
  render(null, host)
  const [mandi] = readMandiPage({ data: [row] }).results
  const commodity = { id: '2', commodityName: 'Onion', defaultName: 'Onion', imageUrl: '' }
  pageStack.openAlone(<MandiDetailScreen mandi={mandi!} commodity={commodity} />)
  render(<App />, host)
  // The chart is drawn only with loaded rates, so it shows that the first answer is in.
  await vi.waitFor(() => expect(chart()).toBeTruthy())
}

beforeEach(async () => {
  await switchLanguage('en')
  AppPreferences.analyticsDisabled = true
  answerWith([15, 14, 13])
  await openFrom(listed)
})

afterEach(() => render(null, host))

async function waitForNextMorning(days: readonly number[]) {
  answerWith(days)
  showChange()
  // The list keeps the order of the answer, so its first row tells when the new one is drawn.
  await vi.waitFor(() => expect(host.querySelectorAll('li')[0]?.textContent).toContain(`${days[0]} March`))
}

test('the next morning, the price that stands above all others is the newest', async () => {
  await waitForNextMorning([16, 15, 14])
  expect(host.querySelector('section')?.textContent).toMatch('Onion 16 March 2024₹1,600')
})

// The controller takes the last of the sorted chart days, so the order of the answer does not
// matter.
test('so it is where the trend begins with the oldest day', async () => {
  await waitForNextMorning([14, 15, 16])
  expect(host.querySelector('section')?.textContent).toContain('Onion 16 March 2024₹1,600')
})

test.each([
  ['where the trend is that of a cheaper variety', { modal_price: 3500 }, '15 March 2024₹3,500'],
  ['where its best costs more', { max_price: 9500 }, '15 March 2024₹1,500/Min ₹900 - Max ₹9,500'],
  ['where it is from another day', { arrival_date: '2024-03-14' }, '14 March 2024₹1,500'],
  ['where nobody says from when it is', { arrival_date: null }, 'Onion ₹1,500'],
])('the price that he has tapped in the list stays, with its date, %s', async (_, difference, shown) => {
  await openFrom({ ...listed, ...difference })
  await waitForNextMorning([16, 15, 14])
  expect(host.querySelector('section')?.textContent).toContain(shown)
})

// The pick is kept as a date, not as a position. The 14th moves from position 1 to 0 when 14, 15
// and 16 come, and is still found; among 15, 16 and 17 it is missing, and the last one is taken.
test.each([
  ['stays the same', [16, 15, 14], 14],
  ['stays in sight where fewer days have come', [16, 14], 14],
  ['makes way for the newest once it is too old', [17, 16, 15], 17],
])('the day that he has picked in the chart %s', async (_, days, shown) => {
  const dayShown = () => chart().getAttribute('aria-valuetext')
  // The value is a position among the days from the oldest on: 1 in 13, 14, 15 is the 14th.
  chart().value = '1'
  chart().dispatchEvent(new Event('input', { bubbles: true }))
  await vi.waitFor(() => expect(dayShown()).toMatch('14 March'))
  await waitForNextMorning(days)
  expect(dayShown()).toMatch(`${shown} March`)
})
