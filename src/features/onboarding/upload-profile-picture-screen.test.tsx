import { render } from 'preact'
import { afterEach, expect, test, vi } from 'vitest'
import { App } from '../../app'
import { AppPreferences } from '../../core/app-preferences'
import { pageStack } from '../../navigation/page-stack'
import { isConnected } from '../../platform/connection'
import { UploadProfilePictureScreen } from './upload-profile-picture-screen'

vi.mock('../../platform/connection')

const host = document.createElement('div')
afterEach(() => render(null, host))

test('who has gone on to the next step is not asked for a photo there', async () => {
  AppPreferences.analyticsDisabled = true
  let answer = (_isConnected: boolean) => {}
  vi.mocked(isConnected).mockReturnValue(new Promise((resolve) => (answer = resolve)))
  pageStack.openAlone(<UploadProfilePictureScreen />)
  render(<App />, host)
  const find = () => host.querySelector<HTMLElement>('[data-testid=tvUserPic]')
  ;(await vi.waitUntil(find, 10_000)).click()
  await vi.waitFor(() => expect(isConnected).toHaveBeenCalled())
  const next = pageStack.open(<p>His name</p>)
  answer(true)
  await new Promise((later) => setTimeout(later, 50))
  expect(pageStack.top).toBe(next)
})
