import { beforeEach, expect, test, vi } from 'vitest'
import type { UserProfileData } from '../backend/records/user-profile-data'
import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { AppPreferences } from '../core/app-preferences'
import { renewSession } from '../core/session'
import { openDeepLink } from './linked-screens'
import { followWaitingLink } from './waiting-link'

vi.mock('./linked-screens')

const { userData } = UserProfileSingleton
const profile = { firstName: 'Asha' } as UserProfileData

beforeEach(() => {
  vi.clearAllMocks()
  userData.value = profile
  AppPreferences.deepLinkObject = JSON.stringify({ screenName: 'order_details', id: '7' })
})

test('a link is followed once, as soon as the trader is known', async () => {
  userData.value = undefined
  const following = followWaitingLink()
  expect(openDeepLink).not.toHaveBeenCalled()
  userData.value = profile
  await following
  await followWaitingLink()
  expect(vi.mocked(openDeepLink).mock.calls).toEqual([['order_details', '7']])
})

test('a link is not followed for the trader who comes next', async () => {
  userData.value = undefined
  const following = followWaitingLink()
  renewSession()
  userData.value = profile
  await following
  expect(openDeepLink).not.toHaveBeenCalled()
})

test.each(['', '{broken', JSON.stringify({ screenName: 'auto_login' })])('%j opens nothing', async (stored) => {
  AppPreferences.deepLinkObject = stored
  await followWaitingLink()
  expect([vi.mocked(openDeepLink).mock.calls, AppPreferences.deepLinkObject]).toEqual([[], ''])
})
