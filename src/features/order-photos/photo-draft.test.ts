/*
 * Checks how a draft's file list lives beside the signal with a record's files, with the object
 * store mocked so that deletions can be counted. The draft takes its files from the signal, and
 * its readiness follows the state of each upload.
 */
import { signal } from '@preact/signals'
import { beforeEach, expect, it, vi } from 'vitest'
import { storedUpload } from '../../core/upload-list'
import { PhotoDraft } from './photo-draft'

/**
 * vi.mock is lifted above ordinary constants, so the object its factory returns has to come from
 * vi.hoisted.
 */
const store = vi.hoisted(() => ({
  uploadFile: vi.fn(async ({ name }: File) => `/${name}`),
  removeUploadedFile: vi.fn(async (_: string) => {}),
}))
vi.mock('../../platform/object-store', () => store)

beforeEach(() => vi.clearAllMocks())

const urlsOf = (draft: PhotoDraft) => draft.list.files.value.map(({ url }) => url)

it('deletes what was taken out only when the draft is taken over', async () => {
  const images = signal([storedUpload('/old'), storedUpload('/kept')])
  const left = new PhotoDraft({ maximum: 8, images })
  left.list.remove(images.value[0]!)
  left.drop()
  expect(store.removeUploadedFile).not.toHaveBeenCalled()

  const taken = new PhotoDraft({ maximum: 8, images })
  await taken.list.add(new File([], 'new'))
  taken.list.remove(images.value[0]!)
  expect(taken.takeOver().map(({ url }) => url)).toEqual(['/kept', '/new'])
  expect(store.removeUploadedFile.mock.calls).toEqual([['/old']])
})

it('shows what a later step has made of the files', () => {
  const images = signal([storedUpload('/old')])
  const draft = new PhotoDraft({ maximum: 8, images })
  images.value = [storedUpload('/new')]
  expect(urlsOf(draft)).toEqual(['/new'])
})

it('lets nobody go on while a file is missing', async () => {
  store.uploadFile.mockResolvedValueOnce('')
  const draft = new PhotoDraft({ maximum: 8 })
  const arrival = draft.list.add(new File([], 'slip'))
  // Asked before the upload ends: the file must already be in the list, since an empty list would
  // count as ready.
  expect(draft.isReady.value).toBe(false)
  await arrival
  expect(draft.isReady.value).toBe(false)
  // The one-off answer is used up, so the retry gets '/slip' from the standing mock.
  await draft.list.retry(draft.list.files.value[0]!)
  expect(draft.isReady.value).toBe(true)
})
