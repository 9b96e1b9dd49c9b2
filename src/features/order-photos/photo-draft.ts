import { computed, effect, type ReadonlySignal } from '@preact/signals'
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
  /** Everything has arrived. */
  readonly isReady = computed(() => this.list.files.value.every(({ state }) => state === 'stored'))
  private readonly stopFollowing: () => void

  constructor({ maximum, images }: Options) {
    this.list = createUploadList(maximum)
    this.stopFollowing = effect(() => this.list.updateImages(images?.value ?? []))
  }

  readonly drop = () => {
    this.stopFollowing()
    this.list.drop()
  }
}
