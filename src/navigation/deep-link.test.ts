import { expect, test } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { parseBranchLink } from './deep-link'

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
