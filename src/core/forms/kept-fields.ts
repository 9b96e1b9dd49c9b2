import type { Signal } from '@preact/signals'
import { storedUpload, type UploadFileModel, type UploadList } from '../upload-list'
import { renewKeptForms } from './kept-forms'
import { getPhotoUrls } from './photo-drafts'

/** For what lies on the phone in another form than in the page, or is shown before he has chosen it. */
interface KeptField<Kept = unknown> {
  peek(): Kept
  take(kept: Kept): void
}

/** The photos of a form lie on the phone by their addresses. */
export const keptPhotos = (photos: Signal<readonly UploadFileModel[]>): KeptField<readonly string[]> => ({
  peek: () => getPhotoUrls(photos),
  take: (urls) => {
    photos.value = urls.map(storedUpload)
  },
})

/** The same for a form that uploads them itself: one that is still on its way follows once it is stored. */
export function keptUploads({ files, stored }: UploadList): KeptField<readonly string[]> {
  stored.subscribe(renewKeptForms)
  return {
    peek: () => stored.peek().map(({ url }) => url),
    take: (urls) => {
      files.value = urls.map(storedUpload)
    },
  }
}

/**
 * What he fills in, each field under the name by which it lies on the phone: name it in this table alone. A copy of an
 * earlier version may lack it, and leaves it as it is in a new form.
 */
export class KeptFields {
  constructor(private readonly fields: Readonly<Record<string, Signal<unknown> | KeptField>>) {}

  read() {
    return Object.fromEntries(Object.entries(this.fields).map(([name, field]) => [name, field.peek()]))
  }

  restore(copy: object) {
    for (const [name, kept] of Object.entries(copy)) {
      const field = Object.hasOwn(this.fields, name) ? this.fields[name] : undefined
      if (field && 'take' in field) field.take(kept)
      else if (field) field.value = kept
    }
  }
}
