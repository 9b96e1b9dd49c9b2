/*
 * Runs the whole app in an element outside the document, with the camera module mocked, and drives
 * the photo picker by its test ids. Most tests build an upload list with a mocked store, open the
 * picker on the page stack and tap the tile for adding, then the gallery entry. What they check is
 * read from the list, from the message shown or from the drawn page.
 */
import { render } from 'preact'
import { beforeEach, expect, it, vi } from 'vitest'
import { App } from '../../app'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { shownMessage } from '../../core/messages'
import { storedUpload, UploadList } from '../../core/upload-list'
import { pageStack } from '../../navigation/page-stack'
import { getGalleryImage } from '../../platform/camera'
import { switchLanguage } from '../../texts/localization'
import { checkArrival } from './add-file'
import { chooseFile } from './file-choice-sheet'
import { PhotoPicker } from './photo-picker'

vi.mock('../../platform/camera')

let host: HTMLElement
const find = (id: string) => host.querySelector<HTMLElement>(`[data-testid=${id}]`)

// The page stack and the mock outlive a single test, so a leftover page is taken off and earlier
// calls are forgotten; otherwise a later toHaveBeenCalled could pass too soon. The language is
// fixed because the tests compare English texts.
beforeEach(async () => {
  await switchLanguage('en')
  vi.mocked(getGalleryImage).mockReset()
  AppPreferences.analyticsDisabled = true
  pageStack.remove(pageStack.pages.peek())
  host = document.createElement('div')
  render(<App />, host)
})

it('keeps a photo that did not arrive until it is sent again', async () => {
  const store = vi.fn().mockResolvedValueOnce('').mockResolvedValueOnce('https://store/a.jpg')
  const list = new UploadList({ store, discard: vi.fn(), maximum: 8 })
  vi.mocked(getGalleryImage).mockResolvedValue(new File(['x'], 'a.jpg'))
  pageStack.open(<PhotoPicker list={list} screen="payments" fromScreen="payments" />)
  // Each target appears only after the tap before it has had its effect, so each is waited for.
  // The retry button comes once the first attempt to store has failed.
  for (const id of ['tap_open_image_picker', 'ivGalleryView', 'retry_upload'])
    (await vi.waitUntil(() => find(id))).click()
  await vi.waitFor(() => expect(list.stored.value).toHaveLength(1))
  expect(shownMessage.value?.text).toMatch(/went wrong/)
  await vi.waitFor(() => expect(find('retry_upload')).toBeNull())
})

it('nobody goes on without a photo that he has picked and that is still being read', async () => {
  const list = new UploadList({ store: vi.fn(), discard: vi.fn(), maximum: 8 })
  // Reports the pick at once but never delivers the file, which holds the picker in the moment
  // between picking and reading.
  vi.mocked(getGalleryImage).mockImplementation((onPicked) => {
    onPicked?.()
    return new Promise(() => {})
  })
  pageStack.open(<PhotoPicker list={list} screen="payments" fromScreen="payments" />)
  // With nothing picked yet the list lets him go on, so the later false can only come from the
  // pick.
  expect(checkArrival(list)).toBe(true)
  for (const id of ['tap_open_image_picker', 'ivGalleryView']) (await vi.waitUntil(() => find(id))).click()
  await vi.waitFor(() => expect(getGalleryImage).toHaveBeenCalled())
  expect(checkArrival(list)).toBe(false)
})

it.each([new File(['x'], 'a.jpg'), 'notPicture'] as const)(
  'what he chooses for a page that is closed meanwhile goes nowhere, and nothing is said of it',
  async (chosen) => {
    shownMessage.value = undefined
    const store = vi.fn()
    const list = new UploadList({ store, discard: vi.fn(), maximum: 8 })
    // Keeps the promise's resolve function, so that the choice can be made after the page has
    // closed.
    let choose = () => {}
    vi.mocked(getGalleryImage).mockReturnValue(
      new Promise((resolve) => {
        choose = () => resolve(chosen)
      }),
    )
    const page = pageStack.open(<PhotoPicker list={list} screen="payments" fromScreen="payments" />)
    for (const id of ['tap_open_image_picker', 'ivGalleryView']) (await vi.waitUntil(() => find(id))).click()
    await vi.waitFor(() => expect(getGalleryImage).toHaveBeenCalled())
    page.close()
    choose()
    // That nothing happens can't be waited for, so a late upload or message gets a short while to
    // show itself.
    await after(50)
    expect([store.mock.calls, list.files.value, shownMessage.value]).toEqual([[], [], undefined])
  },
)

// The rows lie around the limit: 7 of 8 leaves room for 1, while 8 and even 9 leave none, so the
// tile is gone and its text is undefined.
it.each([
  { stored: 0, maximum: 8, prompt: 'You can add upto 8 photos' },
  { stored: 7, maximum: 8, prompt: '1 More\n(Optional)' },
  { stored: 8, maximum: 8, prompt: undefined },
  { stored: 9, maximum: 8, prompt: undefined },
])('with $stored of $maximum photos it asks for "$prompt"', async ({ stored, maximum, prompt }) => {
  const files = Array.from({ length: stored }, (_, index) => storedUpload(`https://store/${index}.jpg`))
  const list = new UploadList({ store: vi.fn(), discard: vi.fn(), maximum, files })
  pageStack.open(<PhotoPicker list={list} screen="ds_feed_requirements" fromScreen="DS_FORM" />)
  await vi.waitFor(() => expect(host.querySelectorAll('[data-testid=cv_image_holder]')).toHaveLength(stored))
  expect(find('tap_open_image_picker')?.textContent).toBe(prompt)
})

it.each([
  { screen: 'payments', isAllowed: true, isOffered: true },
  { screen: 'payments', isAllowed: false, isOffered: false },
  { screen: 'ds_feed_requirements', isAllowed: true, isOffered: false },
  { screen: 'order_zorvi', takesPdf: true, isAllowed: true, isOffered: true },
])('offers documents: %o', async ({ isAllowed, isOffered, ...choice }) => {
  AppPreferences.pdfAttachmentFlag = isAllowed
  // The promise is not awaited, because nobody chooses anything here; the test needs just the open
  // sheet.
  void chooseFile(choice)
  // Once the camera entry is there the sheet is drawn, so a missing document entry means that it
  // isn't offered.
  await vi.waitUntil(() => find('ivCameraView'))
  expect(find('ivPdfView') !== null).toBe(isOffered)
})
