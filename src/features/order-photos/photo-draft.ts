import { computed, effect, type ReadonlySignal } from '@preact/signals'
import { type UploadFileModel, UploadList } from '../../core/upload-list'
import { storeFile } from '../../platform/camera'
import { removeUploadedFile } from '../../platform/object-store'

interface Options {
  maximum: number
  /** The record's files. When they are changed elsewhere, the draft begins anew with them. */
  images?: ReadonlySignal<readonly UploadFileModel[]> | undefined
}

/**
 * The files of a record while they are being changed. What was taken out goes on lying in the store until the draft is
 * taken over: whoever goes back instead keeps his record as it was.
 */
export class PhotoDraft {
  private removed: string[] = []
  readonly list: UploadList
  /** Everything has arrived. */
  readonly isReady = computed(() => this.list.files.value.every(({ state }) => state === 'stored'))
  private readonly stopFollowing: () => void

  constructor({ maximum, images }: Options) {
    this.list = new UploadList({ store: storeFile, discard: (url) => this.removed.push(url), maximum })
    this.stopFollowing = effect(() => this.startWith(images?.value ?? []))
  }

  private startWith(images: readonly UploadFileModel[]) {
    this.removed = []
    this.list.updateImages(images)
  }

  readonly takeOver = (): readonly UploadFileModel[] => {
    for (const url of this.removed) void removeUploadedFile(url)
    this.removed = []
    return this.list.stored.peek()
  }

  /** What is still travelling then arrives nowhere. */
  readonly drop = () => {
    this.stopFollowing()
    this.list.updateImages([])
  }
}
