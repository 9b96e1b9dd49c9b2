import { computed, signal } from '@preact/signals'

/** A photo or document that a trader attaches. */
export interface UploadFileModel {
  readonly id: number
  /** What was picked on this phone; there is none for a file that was stored on an earlier occasion. */
  readonly file?: File
  /** The address in the object store, "" until the file lies there. */
  readonly url: string
  readonly state: 'uploading' | 'stored' | 'failed'
}

let lastId = 0

/** A file that a saved record has already. */
export const storedUpload = (url: string): UploadFileModel => ({ id: ++lastId, url, state: 'stored' })

const addressesOf = (files: readonly UploadFileModel[]) => files.map(({ url }) => url)

interface Options {
  /** Gives the address of the stored file, "" when it could not be stored. */
  store: (file: File) => Promise<string>
  /** Takes a stored file away again. */
  discard: (url: string) => unknown
  maximum: number
  files?: readonly UploadFileModel[]
}

/**
 * The files behind a photo screen. Each travels as soon as it is picked, beside the others; one that didn't arrive
 * stays, to be sent again or removed, and only `stored` ones may be handed on.
 */
export class UploadList {
  readonly files = signal<readonly UploadFileModel[]>([])
  readonly stored = computed(() => this.files.value.filter(({ state }) => state === 'stored'))
  /** He has picked one that isn't among the files yet: a cheap phone reads it for seconds. */
  readonly isComing = signal(false)
  readonly isUploading = computed(
    () => this.isComing.value || this.files.value.some(({ state }) => state === 'uploading'),
  )
  /** All that he has picked is stored. */
  readonly isComplete = computed(
    () => !this.isComing.value && this.files.value.every(({ state }) => state === 'stored'),
  )
  /** How many more files may be added. */
  readonly room = computed(() => Math.max(0, this.options.maximum - this.files.value.length))
  /** The files of the saved record: they stay in the store, whatever he takes out of the form. */
  private recorded: readonly string[] = []

  constructor(private readonly options: Options) {
    this.updateImages(options.files ?? [])
  }

  /** False when the file is not stored afterwards. */
  readonly add = async (file: File): Promise<boolean> => {
    if (this.room.peek() === 0) return false
    const upload: UploadFileModel = { id: ++lastId, file, url: '', state: 'uploading' }
    this.files.value = [...this.files.peek(), upload]
    return this.send(upload, file)
  }

  readonly retry = async ({ id }: UploadFileModel): Promise<boolean> => {
    const failed = this.files.peek().find((upload) => upload.id === id)
    if (failed?.state !== 'failed' || !failed.file) return false
    this.change({ ...failed, state: 'uploading' })
    return this.send(failed, failed.file)
  }

  /** Not while the file is uploading. One that the saved record has leaves the store only with `takeOver`. */
  readonly remove = ({ id }: UploadFileModel) => {
    const removed = this.files.peek().find((upload) => upload.id === id)
    if (!removed || removed.state === 'uploading') return
    this.files.value = this.without(id)
    this.discard([removed.url], this.recorded)
  }

  /** Shows the files of a saved record instead, and removes from the store what was added since. */
  readonly updateImages = (files: readonly UploadFileModel[]) => {
    const before = this.recorded
    this.recorded = addressesOf(files)
    this.discard(addressesOf(this.files.peek()), [...before, ...this.recorded])
    this.files.value = files
  }

  /** Call it when the record is saved: returns the files that it has now, and removes the others from the store. */
  readonly takeOver = (): readonly UploadFileModel[] => {
    const stored = this.stored.peek()
    const before = this.recorded
    this.recorded = addressesOf(stored)
    this.discard(before, this.recorded)
    return stored
  }

  /** Call it when he leaves the form without saving: what he has added goes, and the record keeps its files. */
  readonly drop = () => this.updateImages([])

  private async send(upload: UploadFileModel, file: File): Promise<boolean> {
    const url = await this.options.store(file).catch(() => '')
    const others = this.without(upload.id)
    const isGone = others.length === this.files.peek().length
    if (isGone && url) this.options.discard(url)
    if (isGone) return false
    // Stored files stand in the order in which they arrived.
    if (url) this.files.value = [...others, { ...upload, url, state: 'stored' }]
    else this.change({ ...upload, state: 'failed' })
    return url !== ''
  }

  private discard(urls: readonly string[], except: readonly string[]) {
    for (const url of urls) if (url && !except.includes(url)) this.options.discard(url)
  }

  private without(id: number) {
    return this.files.peek().filter((upload) => upload.id !== id)
  }

  private change(changed: UploadFileModel) {
    this.files.value = this.files.peek().map((upload) => (upload.id === changed.id ? changed : upload))
  }
}
