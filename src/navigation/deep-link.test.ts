import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { sendGlobalEvent } from '../platform/analytics'
import { keepLink, parseBranchLink, readLink, waitingLinks } from './deep-link'

vi.mock('../platform/analytics', () => ({ sendGlobalEvent: vi.fn() }))

beforeEach(() => void vi.clearAllMocks())

const clicked = { '+clicked_branch_link': true, '~referring_link': 'https://zorvi.example/?mob=9876543210' }

test.each([
  ['no click', { '+clicked_branch_link': false, screenName: 'orders' }, undefined],
  [
    'two names and ids',
    { ...clicked, $android_deeplink_path: 'orders', screenName: 'home', $id: '7', id: '8' },
    { screenName: 'orders', id: '7', link: '' },
  ],
  ['a plain name', { ...clicked, screenName: 'order_details', id: 8 }, { screenName: 'order_details', id: '8' }],
  [
    'a sign-in',
    { ...clicked, screenName: 'auto_login', id: '7' },
    { screenName: 'auto_login', id: '', link: clicked['~referring_link'] },
  ],
])('a link with %s opens the right screen', (_, payload, link) => {
  expect(parseBranchLink(payload)).toEqual(link && expect.objectContaining(link))
})

test('where a trader came from is remembered', () => {
  parseBranchLink({ ...clicked, '~channel': 'WhatsApp', screenName: 'home' })
  expect(AppPreferences.acquisitionSource).toBe('WhatsApp')
})

test('an advert that names no screen opens none, and is remembered', () => {
  keepLink('/?~channel=Radio&invitedby=ASHA7')
  expect([AppPreferences.acquisitionSource, waitingLinks.value]).toEqual(['Radio', []])
})

test.each([
  ['/?screenName=orders', []],
  [
    '/?screenName=order_details&id=7&notification=n1',
    [['app_notification_click', 'CLICK', { screen: 'order_details', payload: '7', id: 'n1' }]],
  ],
  ['/?screenName=&id=&notification=', [['app_notification_click', 'CLICK', { screen: '', payload: '', id: '' }]]],
  ['/?screenName=ds_feed&shortcut=market', [['app_shortcut_clicked', 'PAGE_LOAD', { shortcut_type: 'market' }]]],
])('the operator learns how often %s is tapped', (address, events) => {
  readLink(address)
  expect(vi.mocked(sendGlobalEvent).mock.calls).toEqual(events)
})
