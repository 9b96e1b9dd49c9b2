import { effect, type ReadonlySignal } from '@preact/signals'
import { noteDraft } from '../../core/forms/photo-drafts'
import { currentSession } from '../../core/session'
import type { UploadFileModel, UploadList } from '../../core/upload-list'
import { createUploadList } from '../../ui/photos/add-file'

interface Options {
  maximum: number
  /** The record's files. When they are changed elsewhere, the draft begins anew with them. */
  images?: ReadonlySignal<readonly UploadFileModel[]> | undefined
}

/** The files of a record while they are being changed. Whoever goes back instead keeps his record as it was. */
export class PhotoDraft {
  readonly list: UploadList
  private readonly session = currentSession()
  private readonly stops: (() => void)[]

  constructor({ maximum, images }: Options) {
    this.list = createUploadList(maximum)
    this.stops = [effect(() => this.list.updateImages(images?.value ?? []))]
    if (images)
      this.stops.push(
        effect(() => noteDraft(images, this.list.stored.value)),
        () => noteDraft(images),
      )
  }

  get isReady() {
    return this.list.isComplete
  }

  /** A session that has ended under it leaves the files in the store: his form waits for him with them. */
  readonly drop = () => {
    for (const stop of this.stops) stop()
    if (!this.session.isOver) this.list.drop()
  }
}
