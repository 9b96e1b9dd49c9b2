import { render } from 'preact'
import { afterEach, expect, test } from 'vitest'
import { readUserProfileData } from '../../backend/records/user-profile-data'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { HomeActions } from './home-actions'

const host = document.createElement('div')
afterEach(() => {
  render(null, host)
  UserProfileSingleton.userData.value = undefined
})

test.each([
  [{ party_count: 0 }, false],
  [{ party_count: 2 }, true],
  [{ first_name: 'Asha' }, true],
])('whose profile says %j has a short road to a new order: %s', (profile, isThere) => {
  UserProfileSingleton.userData.value = readUserProfileData(profile)
  render(<HomeActions />, host)
  expect(host.querySelector('[data-testid=fab_add_order]') !== null).toBe(isThere)
})
