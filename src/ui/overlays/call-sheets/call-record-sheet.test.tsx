/*
 * Runs the call sheet inside the whole app, with the back end's calls and the phone's launchers
 * replaced by mocks. Each test opens the sheet above a plain page, then reads the result from the
 * drawn text, the mocks' calls, the shown message or the height of the page stack. Together they
 * check how names get into the texts, when the sheet closes and when a post counts as contacted.
 */
import { render } from 'preact'
import { beforeEach, expect, it, vi } from 'vitest'
import { App } from '../../../app'
import { connectCall } from '../../../backend/rest-client/counterparties'
import { markAsContacted } from '../../../backend/rest-client/market'
import { AppPreferences } from '../../../core/app-preferences'
import { shownMessage } from '../../../core/messages'
import { done } from '../../../core/outcome'
import { pageStack } from '../../../navigation/page-stack'
import { launchPhoneIntent } from '../../../platform/launchers'
import { switchLanguage } from '../../../texts/localization'
import { openCallRecordScreen } from './call-record-sheet'

// These functions return undefined until a test gives them an answer, so the test of the outcomes
// sets what `connectCall` resolves to before it taps.
vi.mock('../../../backend/rest-client/counterparties')
vi.mock('../../../backend/rest-client/market')
vi.mock('../../../platform/launchers')
vi.mock('../../../platform/connection', () => ({ isConnected: async () => true }))

let host: HTMLElement
/**
 * The business holds a placeholder of its own: were the names put into the text one after another,
 * the `%1s` in it could be taken for the place of another name.
 */
const call = {
  counterpartyNumber: '9812345678',
  counterpartyName: 'Click Mobile',
  businessName: '%1s & Sons',
  callType: 'RECORD_CALL',
  source: 'ds_feed',
  postID: 'post 7',
} as const

beforeEach(async () => {
  vi.clearAllMocks()
  await switchLanguage('en')
  AppPreferences.analyticsDisabled = true
  AppPreferences.mobileNumber = '9876543210'
  shownMessage.value = undefined
  // Pages left open by an earlier test go first, then one page is put below. From here a stack of
  // 1 means that the sheet has closed, and 2 that it is still open.
  pageStack.remove(pageStack.pages.peek())
  pageStack.open(<p>below</p>)
  host = document.createElement('div')
  render(<App />, host)
})

/**
 * The sheet's promise isn't awaited, as it settles only when the sheet closes, which some tests
 * don't let happen.
 */
async function openAndTap(props: Parameters<typeof openCallRecordScreen>[0]) {
  void openCallRecordScreen(props)
  const button = await vi.waitUntil(() => host.querySelector<HTMLElement>('[data-testid=btn_call]'))
  button.click()
}

it('shows names as they are, whatever words or placeholders they hold', async () => {
  void openCallRecordScreen(call)
  await vi.waitFor(() => expect(host.querySelector('b')).toBeTruthy())
  expect([...host.querySelectorAll('b')].map((part) => part.textContent)).toEqual([
    '+91-9876543210',
    'Click Mobile',
    '%1s & Sons',
  ])
})

// Without a business its placeholder goes, along with the brackets or the "from" around it, while
// a full stop that follows stays.
it.each([
  ['en', 'ds_feed', 'Contact Click Mobile.'],
  ['en', 'truck_booking_details', 'Contact Click Mobile'],
  ['hr', 'truck_booking_details', 'Click Mobile'],
] as const)('in %s, from %s, a trader without a business is called by his name alone', async (code, source, says) => {
  await switchLanguage(code)
  void openCallRecordScreen({ ...call, businessName: '', callType: 'PHONE_DIALER', source })
  const name = await vi.waitUntil(() => host.querySelector('b'))
  expect(name.closest('p')?.textContent.split(/\s*\n/)[0]).toBe(says)
})

it.each([
  { outcome: done(undefined), isOpen: false, isContacted: true, says: undefined },
  { outcome: { status: 'refused', message: 'Busy', code: 81 }, isOpen: false, isContacted: true, says: 'Busy' },
  { outcome: { status: 'unanswered' }, isOpen: false, isContacted: true, says: undefined },
  { outcome: { status: 'failed' }, isOpen: true, isContacted: false, says: /went wrong/ },
  { outcome: { status: 'offline' }, isOpen: true, isContacted: false, says: /internet/ },
] as const)('a recorded call that ends as $outcome.status', async ({ outcome, isOpen, isContacted, says }) => {
  vi.mocked(connectCall).mockResolvedValue(outcome)
  await openAndTap(call)
  await vi.waitFor(() => expect(connectCall).toHaveBeenCalledWith('9876543210', '9812345678', 'ds_feed'))
  await vi.waitFor(() => expect(pageStack.pages.value).toHaveLength(isOpen ? 2 : 1))
  expect(vi.mocked(markAsContacted).mock.calls).toEqual(isContacted ? [['post 7']] : [])
  if (says) expect(shownMessage.value?.text).toMatch(says)
  else expect(shownMessage.value).toBeUndefined()
})

// `callType` is still RECORD_CALL here, so the flag alone turns the recorded call into a dialled
// one.
it('only dials where customer care speaks for the counterparty', async () => {
  await openAndTap({ ...call, counterPartyIsManagedClient: true })
  await vi.waitFor(() => expect(launchPhoneIntent).toHaveBeenCalledWith('9812345678'))
  expect(connectCall).not.toHaveBeenCalled()
  expect(markAsContacted).not.toHaveBeenCalled()
})
