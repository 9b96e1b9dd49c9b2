/*
 * Checks how credit figures and history rows from the back end are read when parts are missing or
 * contradict each other. The first test reads a profile and derives the debt from it, the second
 * fetches one page through a stubbed fetch.
 */
import { expect, test, vi } from 'vitest'
import { readUserProfileData } from '../records/user-profile-data'
import { getCreditHistory, isPayback } from './credit-history'
import { getUsedCredit } from './credit-line'

// Total less what is left goes before the reported use: 50000 - 20000 gives 30000 although 90 is
// reported. Without a figure for what is left, the reported 90 counts. Fractions are cut off, and
// 500 - 900 gives 0, not a negative debt.
test.each([
  { total: '50000', left: '20000', due: 30_000, shown: [20_000, 30_000] },
  { total: '50000', left: '20000', used: '90', due: 30_000, shown: [20_000, 90] },
  { total: '1000000', used: '90', due: 90, shown: [999_910, 90] },
  { total: '1000000', due: undefined, shown: [undefined, undefined] },
  { total: '1500.75', left: 0, due: 1500, shown: [0, 1500] },
  { total: 'none', left: '0', due: undefined, shown: [0, undefined] },
  { left: '0', used: '90', due: 90, shown: [0, 90] },
  { total: '500', left: '900', due: 0, shown: [900, 0] },
])('told $total in all, $left left and $used used, he can pay back $due', ({ total, left, used, due, shown }) => {
  const figures = { user_id: '1', total_zorvi_credit: total, zorvi_credit_left: left, zorvi_credit_used: used }
  const profile = readUserProfileData(figures)!
  expect(getUsedCredit(profile)).toBe(due)
  expect([profile.zorviCreditLeft, profile.zorviCreditUsed]).toEqual(shown)
})

const user = { first_name: 'Ravi' }

// The third row and the null are dropped. A missing payment id is replaced by the serial number,
// and an empty user does no harm. A payback is both "live" and "zorvi".
test('a row that cannot be read costs the history that row alone', async () => {
  const results = [
    { payment_id: 'a', serial_number: 7, amount: '500', payment_type: 'live', mode: 'zorvi', user },
    { payment_id: 'b', serial_number: null, payment_type: 'zorvi_credit', mode: 'zorvi', user },
    { payment_id: 'c', serial_number: 8, amount: '900' },
    null,
    { serial_number: 9, payment_type: 'live', mode: 'bank', user },
    { serial_number: 10, payment_type: 'live', mode: 'zorvi', user: {} },
  ]
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ response_code: 80, data: { count: 9, results } })))
  const outcome = await getCreditHistory(1, 0)
  // Shows the whole outcome if the request fails, and lets the compiler accept outcome.value
  // below.
  if (outcome.status !== 'done') throw new Error(JSON.stringify(outcome))
  const { rows, isLast } = outcome.value
  // Six rows came of a count of 9, so more must follow.
  expect(isLast).toBe(false)
  expect(rows.map((entry) => [entry.id, entry.serialNumber, isPayback(entry)])).toEqual([
    ['a', '7', true],
    ['b', '', false],
    ['9', '9', false],
    ['10', '10', true],
  ])
})
