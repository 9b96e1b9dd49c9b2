import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { endChange } from '../core/changes'
import { logOutUser, signedOut } from '../core/session'
import { fetchOwnProfile, ownProfile, takeOverProfileDocument } from './own-profile'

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

test.each([
  ['a form that needs it', () => ownProfile.bringUpToDate()],
  ['whoever needs it anew', fetchOwnProfile],
])('where the operator has changed his side meanwhile, %s ends without a word', async (_, ask) => {
  takeOverProfileDocument(buyer)
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ response_code: 80, data: supplier })))
  expect(await ask()).toEqual({ status: 'ended' })
  expect(hasSignedOut).toHaveBeenCalledTimes(1)
  vi.unstubAllGlobals()
})

test('an answer that was on its way while he has changed his name is asked for again', async () => {
  const names = ['Asha', 'Usha']
  const server = vi.fn(async () => {
    const first_name = names[server.mock.calls.length - 1]
    if (first_name === 'Asha') endChange()
    return new Response(JSON.stringify({ response_code: 80, data: { ...buyer, first_name } }))
  })
  vi.stubGlobal('fetch', server)
  expect(await fetchOwnProfile()).toMatchObject({ value: { firstName: 'Usha' } })
  expect([server.mock.calls.length, AppPreferences.userName]).toEqual([2, 'Usha'])
  vi.unstubAllGlobals()
})
