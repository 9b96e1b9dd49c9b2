import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { logOutUser, signedOut } from '../core/session'
import { takeOverProfileDocument } from './own-profile'

vi.mock('../platform/push-topics')

const hasSignedOut = vi.fn()
signedOut.listen(hasSignedOut)

beforeEach(() => {
  logOutUser()
  hasSignedOut.mockClear()
})

const buyer = { user_id: '7', role: 'ca' }
const supplier = { user_id: '7', role: 'la' }

test.each([
  ['a supplier who is a farmer now', supplier, { ...supplier, is_farmer: true }, false],
  ['a buyer in other letters', buyer, { ...buyer, role: 'CA' }, false],
  ['a buyer of whom nothing more is told', buyer, { user_id: '7' }, false],
  ['a buyer whom customer care has made a supplier', buyer, supplier, true],
])('%s', async (_, before, now, isOut) => {
  takeOverProfileDocument(before)
  takeOverProfileDocument(now)
  await Promise.resolve()
  expect([hasSignedOut.mock.calls.length === 1, AppPreferences.userId === '']).toEqual([isOut, isOut])
})

test('the next trader on the phone may be on the other side', async () => {
  takeOverProfileDocument(buyer)
  logOutUser()
  takeOverProfileDocument(supplier)
  await Promise.resolve()
  expect(hasSignedOut).toHaveBeenCalledTimes(1)
})
