import { render } from 'preact'
import { afterEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { App } from '../../app'
import { takeOverProfileDocument } from '../../backend/own-profile'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { checkKycStatus } from '../../navigation/kyc-intents'
import { pageStack } from '../../navigation/page-stack'

const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
const host = document.createElement('div')
const mobile = '9876543210'

afterEach(() => render(null, host))

test.each([
  ["that doesn't say whether he has sent his papers changes nothing", null, true],
  ['that wants more papers is heard', false, false],
])('a KYC %s', async (_, data_upload_completed, isComplete) => {
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile, role: 'ca' })
  Object.assign(AppPreferences, { apiToken: token, userId: user_id, userRole: 'ca', kycStatusString: 'pending' })
  takeOverProfileDocument({ user_id, role: 'ca', kyc_status: 'pending', data_upload_completed: true })
  await sandbox.call('DELETE', 'rules')
  await sandbox.call('POST', 'rules', {
    service: 'APP',
    path: '/account/kyc/details',
    reply: { data: { data_upload_completed } },
  })
  pageStack.openAlone(<p />)
  render(<App />, host)
  checkKycStatus('profile')
  await vi.waitFor(() => expect(host.querySelector('[data-testid=btnStartKyc]')).toBeTruthy(), 20_000)
  expect(UserProfileSingleton.userData.peek()?.dataUploadCompleted).toBe(isComplete)
})
