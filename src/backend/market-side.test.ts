/*
 * Feeds profile documents to the watcher and checks whether a change of role ends the session. One
 * watcher serves the whole run, so the log-out before each test must come first and the mock be
 * cleared after it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { logOutUser, signedOut } from '../core/session'
import { watchMarketSide } from './market-side'
import { takeOverProfileDocument } from './own-profile'

vi.mock('../platform/push-topics')

const hasSignedOut = vi.fn()
signedOut.listen(hasSignedOut)
watchMarketSide()

beforeEach(() => {
  logOutUser()
  hasSignedOut.mockClear()
})

const buyer = { user_id: '7', role: 'ca' }
const supplier = { user_id: '7', role: 'la' }

test.each([
  ['a supplier becomes a farmer', supplier, { ...supplier, is_farmer: true }, false],
  ['customer care makes a supplier of a buyer', buyer, supplier, true],
])('%s: signs in again %s', async (_, before, now, isOut) => {
  takeOverProfileDocument(before)
  takeOverProfileDocument(now)
  // The watcher queues its log-out as a microtask; this lets it run.
  await Promise.resolve()
  expect([hasSignedOut.mock.calls.length === 1, AppPreferences.userId === '']).toEqual([isOut, isOut])
})

test('the next trader on the phone may be on the other side', async () => {
  takeOverProfileDocument(buyer)
  logOutUser()
  takeOverProfileDocument(supplier)
  await Promise.resolve()
  // The one call is the test's own log-out.
  expect(hasSignedOut).toHaveBeenCalledTimes(1)
})
