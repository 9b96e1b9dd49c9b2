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
const reading = { service: 'APP', path: '/account/kyc/details' }
/** The code of a page comes late on a busy machine. */
const patience = { timeout: 20_000 }
const find = (id: string) => host.querySelector<HTMLElement>(`[data-testid=${id}]`)

async function signIn(kycStatus: string) {
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile, role: 'ca' })
  Object.assign(AppPreferences, { apiToken: token, userId: user_id, userRole: 'ca', kycStatusString: kycStatus })
  takeOverProfileDocument({ user_id, role: 'ca', kyc_status: kycStatus, data_upload_completed: true })
}

function openStatus() {
  pageStack.openAlone(<p />)
  render(<App />, host)
  checkKycStatus('profile')
}

/** Taps it, and waits for the page to which it leads. */
async function goOn(id: string) {
  await vi.waitUntil(() => find(id), patience)
  const page = pageStack.top
  find(id)!.click()
  await vi.waitUntil(() => pageStack.top !== page, patience)
}

afterEach(async () => {
  render(null, host)
  await sandbox.call('DELETE', 'rules')
})

test.each([
  ["that doesn't say whether he has sent his papers changes nothing", null, true],
  ['that wants more papers is heard', false, false],
])('a KYC %s', async (_, data_upload_completed, isComplete) => {
  await signIn('pending')
  await sandbox.call('POST', 'rules', { ...reading, reply: { data: { data_upload_completed } } })
  openStatus()
  await vi.waitUntil(() => find('btnStartKyc'), patience)
  expect(UserProfileSingleton.userData.peek()?.dataUploadCompleted).toBe(isComplete)
})

/** Everything is right but his PAN, and he sends in another one. */
async function sendNewPan() {
  const papers = { aadhar_id: '1', aadhar_front_image: '1', aadhar_back_image: '1', pan_id: '1', pan_image: '1' }
  const business = { company_name: '1', phone: '1', address: '1', city: '1', pin_code: '1', address_proof_image: '1' }
  const failed = { data_upload_completed: true, kyc_status: 'failed', wrong_pan_id: true }
  const change = (kyc: object) => sandbox.call('PATCH', `traders/${mobile}`, { kyc })
  await signIn('failed')
  await change({ ...papers, ...business, ...failed })
  openStatus()
  await goOn('btnReSubmitKyc')
  await goOn('optionFillPanDetails')
  await change({ kyc_status: 'pending', wrong_pan_id: false })
  return change
}

test('whoever has sent new papers comes back to what their list has read, and then to what is new', async () => {
  const change = await sendNewPan()
  pageStack.top!.close(true)
  await vi.waitUntil(() => find('btnCheckStatus'), patience)
  await change({ kyc_status: 'success' })
  await sandbox.call('POST', 'rules', { ...reading, hold: true })
  await goOn('btnCheckStatus')
  await vi.waitFor(() => expect(host.textContent).toContain('KYC details reviewed by Zorvi'))
  expect(host.textContent).not.toContain('KYC Failed')
  await sandbox.call('DELETE', 'rules')
  await vi.waitFor(() => expect(host.textContent).toContain('KYC Successful'))
})

test('nor does he read of the old ones where nobody can say how the new ones stand', async () => {
  await sendNewPan()
  await sandbox.call('POST', 'rules', { ...reading, status: 500 })
  pageStack.top!.close(true)
  await vi.waitFor(() => expect(host.textContent).toContain('Something went wrong'))
  pageStack.top!.close()
  await vi.waitFor(() => expect(host.textContent).toMatch(/^KYC.*Something went wrong/))
  expect(host.textContent).not.toContain('KYC Failed')
})
