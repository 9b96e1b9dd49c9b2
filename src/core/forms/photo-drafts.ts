import type { ReadonlySignal } from '@preact/signals'
import type { UploadFileModel } from '../upload-list'
import { renewKeptForms } from './kept-forms'

type Photos = ReadonlySignal<readonly UploadFileModel[]>

/** A form's photos as he has changed them on the photo page, which is still open: he hasn't confirmed them yet. */
const drafts = new WeakMap<Photos, readonly UploadFileModel[]>()

/** Call it with all photos that are stored so far, and without them when the photo page closes. */
export function noteDraft(photos: Photos, draft?: readonly UploadFileModel[]) {
  if (draft) drafts.set(photos, draft)
  else drafts.delete(photos)
  renewKeptForms()
}

/** The addresses of a form's photos as he has last seen them. */
export const getPhotoUrls = (photos: Photos) => (drafts.get(photos) ?? photos.peek()).map(({ url }) => url)
