import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { App } from '../../app'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { shownMessage } from '../../core/messages'
import { done, type Outcome } from '../../core/outcome'
import { type AnyPage, pageStack } from '../../navigation/page-stack'
import { truckDetailsIntent } from '../../navigation/truck-intents'
import { switchLanguage } from '../../texts/localization'
import { NewTruckScreen } from './new-truck-screen'
import { TruckDetailsScreen } from './truck-details-screen'

type Booked = Outcome<{ logisticsId: string }>
let tap = () => {}
let answer = (_: Booked) => {}

vi.mock('../../navigation/truck-intents', async (original) => ({
  ...(await original<object>()),
  truckDetailsIntent: vi.fn(),
}))
// A binding button waits until he can have read the page.
vi.mock('../../ui/buttons/button', async (original) => ({
  ...(await original<object>()),
  BottomButton: ({ onTap }: { onTap: () => void }) => {
    tap = onTap
    return null
  },
}))
vi.mock('./new-truck-controller', async (original) => ({
  NewTruckController: class extends (await original<typeof import('./new-truck-controller')>()).NewTruckController {
    override readonly book = () =>
      new Promise<Booked>((resolve) => {
        answer = resolve
      })
  },
}))

let form: AnyPage
const host = document.createElement('div')

beforeEach(async () => {
  await switchLanguage('en')
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  AppPreferences.analyticsDisabled = true
  vi.mocked(truckDetailsIntent).mockClear()
  pageStack.openAlone(<p />)
  form = pageStack.open(<NewTruckScreen screen="manage" config={undefined} />)
  render(<App />, host)
  tap()
})

afterEach(() => render(null, host))

test('his new truck opens once he has done what he has begun meanwhile', async () => {
  const other = pageStack.open(<p>To what a notification has led</p>)
  answer(done({ logisticsId: 'L7' }))
  await after(50)
  expect(truckDetailsIntent).not.toHaveBeenCalled()
  other.close()
  await vi.waitFor(() => expect(truckDetailsIntent).toHaveBeenCalledExactlyOnceWith('L7', { isNew: true }))
  expect(form.isOpen).toBe(false)
})

test('whoever has left the form reads that the truck is booked', async () => {
  form.close()
  answer(done({ logisticsId: 'L7' }))
  await vi.waitFor(() => expect(shownMessage.value?.text).toMatch(/request has been received/))
  expect(truckDetailsIntent).not.toHaveBeenCalled()
})

test('he reads that his new truck is booked before its details have come', async () => {
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  pageStack.openAlone(<TruckDetailsScreen logisticsId="L7" isNew />)
  const strip = () => host.querySelector('[data-testid=truck_state]')
  await vi.waitFor(() => expect(strip()?.textContent).toMatch(/request has been received/))
})
