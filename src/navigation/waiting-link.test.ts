import { h } from 'preact'
import { beforeEach, expect, test, vi } from 'vitest'
import type { UserProfileData } from '../backend/records/user-profile-data'
import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { AppPreferences } from '../core/app-preferences'
import { holdBack } from '../core/back-hold'
import { logOutUser } from '../core/session'
import { checkoutPage } from './checkout-page'
import { keepLink, waitingLinks } from './deep-link'
import { isOnTab, openDeepLink } from './linked-screens'
import { pageStack } from './page-stack'
import { followLinks } from './waiting-link'

vi.mock('./linked-screens')

vi.stubGlobal('fetch', async () => new Response(null, { status: 204 }))

const { userData } = UserProfileSingleton
const profile = { firstName: 'Asha' } as UserProfileData
const opened = () => vi.mocked(openDeepLink).mock.calls
let stop = () => {}

beforeEach(() => {
  stop()
  vi.useFakeTimers()
  vi.clearAllMocks()
  userData.value = profile
  waitingLinks.value = []
  stop = followLinks()
})

test('a link is followed once, as soon as the trader is known', () => {
  userData.value = undefined
  keepLink('/?screenName=order_details&id=7')
  vi.advanceTimersByTime(5000)
  expect([opened(), JSON.parse(AppPreferences.deepLinkObject!)]).toMatchObject([[], { screenName: 'order_details' }])
  userData.value = profile
  vi.advanceTimersByTime(5000)
  userData.value = { ...profile }
  vi.advanceTimersByTime(5000)
  expect([opened(), AppPreferences.deepLinkObject]).toEqual([[['order_details', '7']], ''])
})

test('several are followed one after the other, the tab first, below the pages', () => {
  vi.mocked(isOnTab).mockImplementation((name) => name === 'orders')
  for (const address of ['/?screenName=profile', '/?screenName=orders', '/?screenName=order_details&id=7'])
    keepLink(address)
  vi.advanceTimersByTime(5000)
  expect(opened().map(([name]) => name)).toEqual(['orders', 'profile', 'order_details'])
})

test('it waits while something is being sent, and until the answer has been shown', async () => {
  let answer = () => {}
  const sending = holdBack(new Promise<void>((resolve) => (answer = resolve)))
  keepLink('/?screenName=orders')
  vi.advanceTimersByTime(5000)
  answer()
  await sending
  expect(opened()).toEqual([])
  vi.advanceTimersByTime(5000)
  expect(opened()).toEqual([['orders', '']])
})

test('it waits for the end of a checkout', () => {
  const checkout = pageStack.open(h('p', null), { name: checkoutPage })
  keepLink('/?screenName=orders')
  vi.advanceTimersByTime(5000)
  expect(opened()).toEqual([])
  checkout.close()
  vi.advanceTimersByTime(5000)
  expect(opened()).toEqual([['orders', '']])
})

test('it is not followed for the trader who comes next', () => {
  userData.value = undefined
  keepLink('/?screenName=orders')
  logOutUser()
  userData.value = profile
  vi.advanceTimersByTime(5000)
  expect(opened()).toEqual([])
})

test('an address without a screen and a sign-in by link open nothing here', () => {
  for (const address of ['/', '/?screenName=auto_login&mob=9876543210']) {
    keepLink(address)
    vi.advanceTimersByTime(5000)
  }
  expect([opened(), waitingLinks.value]).toEqual([[], []])
})

test.each([
  ['{broken', []],
  [JSON.stringify({ screenName: 'orders', id: '7' }), ['orders']],
])('a start finds %j', async (stored, screenNames) => {
  localStorage.setItem('DEEP_LINK_OBJECT', JSON.stringify(stored))
  vi.resetModules()
  const { waitingLinks: links } = await import('./deep-link')
  expect(links.value.map((link) => link.screenName)).toEqual(screenNames)
})
