import { expect, test } from 'vitest'
import { AppPreferences, clearPreferences } from '../../core/app-preferences'
import { keepInvitation } from './keep-invitation'

test.each([
  ['somebody new', {}, 'FRIEND01'],
  ['who is about to register', { userId: '7', apiToken: 'token', isUserRegistered: false }, 'FRIEND01'],
  ['who has registered', { userId: '7', apiToken: 'token', isUserRegistered: true }, ''],
])('%s is invited by a link: %j', (_, trader, code) => {
  clearPreferences()
  Object.assign(AppPreferences, trader)
  keepInvitation('https://zorvi.example/?invitedby=FRIEND01')
  expect(AppPreferences).toMatchObject({ referredByCode: code, isUserReferThroughLink: code !== '' })
})
