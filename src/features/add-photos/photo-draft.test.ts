/*
 * Checks when a PhotoDraft deletes files, how it follows the images it was given, and when it is
 * ready. The camera and the object store are mocked, and a stored file gets its own name as its
 * path, so that the lists can be compared by url.
 */
import { signal } from '@preact/signals'
import { beforeEach, expect, it, vi } from 'vitest'
import { storedUpload } from '../../core/upload-list'
import { storeFile } from '../../platform/camera'
import { removeUploadedFile } from '../../platform/object-store'
import { PhotoDraft } from './photo-draft'

vi.mock('../../platform/camera')
vi.mock('../../platform/object-store')

beforeEach(() => {
  vi.mocked(removeUploadedFile).mockReset()
  vi.mocked(storeFile).mockImplementation(async ({ name }) => `/${name}`)
})

const urlsOf = (draft: PhotoDraft) => draft.list.files.value.map(({ url }) => url)

it('deletes what was taken out only when the draft is taken over', async () => {
  const images = signal([storedUpload('/old'), storedUpload('/kept')])
  const left = new PhotoDraft({ maximum: 8, images })
  left.list.remove(images.value[0]!)
  left.drop()
  expect(removeUploadedFile).not.toHaveBeenCalled()

  // The signal still holds both files, as the first draft changed only its own list. This one
  // starts with /old and /kept, gains /new and loses /old, which is deleted only by takeOver.
  const taken = new PhotoDraft({ maximum: 8, images })
  await taken.list.add(new File([], 'new'))
  taken.list.remove(images.value[0]!)
  expect(taken.list.takeOver().map(({ url }) => url)).toEqual(['/kept', '/new'])
  expect(vi.mocked(removeUploadedFile).mock.calls).toEqual([['/old']])
})

it('shows what a later step has made of the files', () => {
  const images = signal([storedUpload('/old')])
  const draft = new PhotoDraft({ maximum: 8, images })
  images.value = [storedUpload('/new')]
  expect(urlsOf(draft)).toEqual(['/new'])
})

it('lets nobody go on while a file is missing', async () => {
  // Good for one call only: the retry below falls back to the answer of beforeEach and gets
  // '/slip'.
  vi.mocked(storeFile).mockResolvedValueOnce('')
  const draft = new PhotoDraft({ maximum: 8 })
  const arrival = draft.list.add(new File([], 'slip'))
  expect(draft.isReady.value).toBe(false)
  await arrival
  expect(draft.isReady.value).toBe(false)
  await draft.list.retry(draft.list.files.value[0]!)
  expect(draft.isReady.value).toBe(true)
  // The next one is picked, and still being read.
  draft.list.isComing.value = true
  expect(draft.isReady.value).toBe(false)
})
