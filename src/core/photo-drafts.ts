import type { ReadonlySignal } from '@preact/signals'
import { renewKeptForms } from './kept-forms'
import type { UploadFileModel } from './upload-list'

type Photos = ReadonlySignal<readonly UploadFileModel[]>

/** What an open photo page has made of a form's photos, and he hasn't confirmed yet. */
const drafts = new WeakMap<Photos, readonly UploadFileModel[]>()

/** Call it with all that are stored so far, and with nothing when the page closes. */
export function noteDraft(photos: Photos, draft?: readonly UploadFileModel[]) {
  if (draft) drafts.set(photos, draft)
  else drafts.delete(photos)
  renewKeptForms()
}

/** The addresses of a form's photos as he has last seen them. */
export const getPhotoUrls = (photos: Photos) => (drafts.get(photos) ?? photos.peek()).map(({ url }) => url)
