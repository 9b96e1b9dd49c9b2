/*
 * Runs the photo step inside the whole app, with camera and connection mocked. Their promises are
 * resolved by hand, which lets the tests look at the screen while an answer is still due.
 */
import { render } from 'preact'
import { afterEach, expect, test, vi } from 'vitest'
import { App } from '../../app'
import { AppPreferences } from '../../core/app-preferences'
import { pageStack } from '../../navigation/page-stack'
import { getGalleryImage, type Refusal } from '../../platform/camera'
import { isConnected } from '../../platform/connection'
import { switchLanguage } from '../../texts/localization'
import { UploadProfilePictureScreen } from './upload-profile-picture-screen'

vi.mock('../../platform/camera')
vi.mock('../../platform/connection')

const host = document.createElement('div')
// Takes the app off the host, so that the next test does not find elements of the last one.
afterEach(() => render(null, host))

test('who has gone on to the next step is not asked for a photo there', async () => {
  AppPreferences.analyticsDisabled = true
  let answer = (_isConnected: boolean) => {}
  // Keeps the connection check pending until answer is called, which leaves time to open another
  // page in between.
  vi.mocked(isConnected).mockReturnValue(new Promise((resolve) => (answer = resolve)))
  pageStack.openAlone(<UploadProfilePictureScreen />)
  render(<App />, host)
  const find = () => host.querySelector<HTMLElement>('[data-testid=tvUserPic]')
  ;(await vi.waitUntil(find, 10_000)).click()
  await vi.waitFor(() => expect(isConnected).toHaveBeenCalled())
  const next = pageStack.open(<p>His name</p>)
  answer(true)
  // A photo dialog would need a moment to open; without the wait its absence would prove nothing.
  await new Promise((later) => setTimeout(later, 50))
  expect(pageStack.top).toBe(next)
})

test('while the photo that he has picked is being read, its place shows that, and nobody goes on without it', async () => {
  // The labels of the button are compared as English text.
  await switchLanguage('en')
  vi.mocked(isConnected).mockResolvedValue(true)
  let pick = () => {}
  let read = (_photo: Refusal) => {}
  vi.mocked(getGalleryImage).mockImplementation((onPicked) => {
    // Picking and reading are two moments: onPicked tells that a photo was chosen, the promise
    // resolves when it has been read.
    pick = onPicked!
    return new Promise((resolve) => (read = resolve))
  })
  pageStack.openAlone(<UploadProfilePictureScreen />)
  render(<App />, host)
  const find = (id: string) => host.querySelector<HTMLElement>(`[data-testid=${id}]`)
  // In this order: whether the ring turns, the label of the button, and whether it is disabled.
  const shown = () => [
    !!find('userPic')?.querySelector('[role=progressbar]'),
    find('btnContinue')?.textContent,
    find('btnContinue')?.matches(':disabled'),
  ]
  // The first tap opens the choice of sources, the second takes the gallery.
  for (const id of ['userPic', 'ivGalleryView']) (await vi.waitUntil(() => find(id))).click()
  await vi.waitFor(() => expect(getGalleryImage).toHaveBeenCalled())
  expect(shown()).toEqual([false, 'CONTINUE WITHOUT PHOTO', false])
  pick()
  await vi.waitFor(() => expect(shown()).toEqual([true, 'CONTINUE', true]))
  // A refused photo leaves none behind, so he may go on without one again.
  read('notPicture')
  await vi.waitFor(() => expect(shown()).toEqual([false, 'CONTINUE WITHOUT PHOTO', false]))
})
