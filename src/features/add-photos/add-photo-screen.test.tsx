/*
 * Runs the photo page in the rendered app, with the camera mocked, to see when a second pick is
 * let through. Reading is held open by a promise that the test settles itself, and the upload by
 * one that never settles, so both phases last as long as the checks need.
 */
import { render } from 'preact'
import { expect, it, vi } from 'vitest'
import { App } from '../../app'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { shownMessage } from '../../core/messages'
import { pageStack } from '../../navigation/page-stack'
import { getGalleryImage, storeFile } from '../../platform/camera'
import { switchLanguage } from '../../texts/localization'
import { AddPhotoScreen } from './add-photo-screen'

vi.mock('../../platform/camera')

it('no other slip is asked for while the phone still reads one, and the next while that is uploading', async () => {
  await switchLanguage('en')
  AppPreferences.analyticsDisabled = true
  let endReading = () => {}
  // Reports the pick at once but holds the file back, so the page knows that one is coming before
  // it has it.
  vi.mocked(getGalleryImage).mockImplementation((onPicked) => {
    onPicked?.()
    return new Promise((resolve) => {
      endReading = () => resolve(new File(['x'], 'slip.jpg'))
    })
  })
  // The upload stays under way to the end, so the second pick below shows that only reading bars
  // the way.
  vi.mocked(storeFile).mockReturnValue(new Promise(() => {}))
  const host = document.createElement('div')
  const find = (id: string) => host.querySelector<HTMLButtonElement>(`[data-testid=${id}]`)
  const tap = async (id: string) => (await vi.waitUntil(() => find(id))).click()
  pageStack.openAlone(<AddPhotoScreen screen="order_zorvi" maximum={8} />)
  render(<App />, host)

  for (const id of ['add_photo', 'ivGalleryView']) await tap(id)
  await vi.waitFor(() => expect(find('btnContinue')!.disabled).toBe(true))
  // The same place takes a second tap only after a while.
  await after(1500)
  await tap('add_photo')
  await vi.waitFor(() => expect(shownMessage.value?.text).toBe('Please wait until photo is added.'))
  // No page to choose a source from was opened on top.
  expect(pageStack.pages.value).toHaveLength(1)

  endReading()
  for (const id of ['add_more', 'ivGalleryView']) await tap(id)
  await vi.waitFor(() => expect(getGalleryImage).toHaveBeenCalledTimes(2))
})
