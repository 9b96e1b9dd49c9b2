import { computed, effect, type Signal, signal } from '@preact/signals'
import { saveKycDocument } from '../../backend/kyc/kyc-repository'
import type { KycDocument, KycKey, KycValues, UserKycModel } from '../../backend/kyc/user-kyc-model'
import { KeptForm, renewKeptForms } from '../../core/forms/kept-forms'
import { Submit } from '../../core/once/submit'
import { storedUpload, type UploadList } from '../../core/upload-list'
import { getString } from '../../texts/localization'
import { createUploadList } from '../../ui/photos/add-file'
import { type KycField, type KycPhoto, kycForms } from './kyc-forms'

interface FilledField extends KycField {
  text: Signal<string>
  isLocked: boolean
}

interface FilledPhoto extends KycPhoto {
  list: UploadList
  isLocked: boolean
}

/** One document while it is being filled in or corrected. What was accepted of it is locked. */
export class KycFormController {
  readonly fields: readonly FilledField[]
  readonly photos: readonly FilledPhoto[]
  /** What is wrong with a field, by its key. */
  readonly mistakes = signal<Partial<Record<KycKey, string>>>({})
  /** From then on he is told what is missing when he saves. */
  private readonly hadPhotos = signal(false)
  private mayBeSaved = false
  /** For each photo the camera is in front, which can cost him the page. */
  private readonly kept = new KeptForm('papers', () => this.getKept())

  readonly canSave = computed(
    () =>
      this.hadPhotos.value &&
      this.fields.every(({ text }) => text.value.trim()) &&
      [...this.fields, ...this.photos].some(({ isLocked }) => !isLocked),
  )

  constructor(
    private readonly kyc: UserKycModel,
    private readonly document: KycDocument,
  ) {
    const { fields, photos } = kycForms[document]
    this.fields = fields.map((field) => ({
      ...field,
      text: signal(kyc.entries[field.key].value ?? ''),
      isLocked: this.isAccepted(field.key),
    }))
    this.photos = photos.map((photo) => {
      const isLocked = this.isAccepted(photo.key)
      const files = isLocked ? [storedUpload(kyc.entries[photo.key].value!)] : []
      return { ...photo, list: createUploadList(1, files), isLocked }
    })
    effect(() => {
      if (this.photos.every(({ list }) => list.stored.value.length > 0)) this.hadPhotos.value = true
    })
    for (const { list } of this.photos) list.stored.subscribe(renewKeptForms)
    if (kyc.kycStatus === 'failed') this.mistakes.value = this.getReasons()
  }

  /** It says something else than the record. */
  private readonly isTyped = ({ key, text }: FilledField) => text.peek() !== (this.kyc.entries[key].value ?? '')

  /**
   * What events may tell may lie on the phone, and no number of a card. A photo on its way follows once it is stored.
   */
  private getKept() {
    const photos = this.photos.filter(({ isLocked }) => !isLocked)
    const texts = this.fields.filter((field) => field.event && this.isTyped(field))
    if (texts.length === 0 && photos.every(({ list }) => list.files.peek().length === 0)) return undefined
    const stored = photos.flatMap(({ key, list }) => list.stored.peek().map(({ url }) => [key, url] as const))
    const values: KycValues = Object.fromEntries([...texts.map(({ key, text }) => [key, text.peek()]), ...stored])
    return { document: this.document, values, photos: stored.map(([, url]) => url) }
  }

  /** What the operator has accepted meanwhile stays, and so does what he has typed since the form opened. */
  readonly restore = (values: KycValues) => {
    for (const field of this.fields) {
      const kept = values[field.key]
      if (kept === undefined || field.isLocked || this.isTyped(field)) continue
      field.text.value = kept
      this.clearMistake(field.key)
    }
    for (const { key, list, isLocked } of this.photos) {
      const url = values[key]
      if (url && !isLocked) list.files.value = [storedUpload(url)]
    }
  }

  private isAccepted(key: KycKey) {
    const { value, isWrong } = this.kyc.entries[key]
    return !!value && !isWrong
  }

  private getReasons() {
    const rejected = this.fields.filter(({ key }) => this.kyc.entries[key].isWrong)
    return Object.fromEntries(rejected.map(({ key, wrong }) => [key, this.kyc.entries[key].reason || getString(wrong)]))
  }

  /** Which photos of a KYC that has failed are needed anew; nothing when there is none. */
  getPhotoNotice() {
    const missing = this.photos.filter(({ isLocked }) => !isLocked)
    if (this.kyc.kycStatus !== 'failed' || !missing[0]) return undefined
    const areAll = missing.length === this.photos.length
    return getString(areAll ? kycForms[this.document].photosRejected : missing[0].rejected)
  }

  readonly clearMistake = (key: KycKey) => {
    const { [key]: _, ...others } = this.mistakes.peek()
    this.mistakes.value = others
  }

  private findMistake({ key, text, isLocked, isRight, missing, wrong }: FilledField) {
    const value = text.peek()
    if (isLocked) return undefined
    if (!value.trim()) return missing
    const { value: before, isWrong } = this.kyc.entries[key]
    return isRight(value) && !(isWrong && value === before) ? undefined : wrong
  }

  /** False when a field has to be mended first, which is then said beside it. */
  readonly validate = () => {
    for (const field of this.fields) {
      const mistake = this.findMistake(field)
      if (!mistake) continue
      this.mistakes.value = { ...this.mistakes.peek(), [field.key]: getString(mistake) }
      return false
    }
    return true
  }

  /** What keeps the photos from being sent; nothing when all are stored. */
  getPhotoMistake() {
    if (this.photos.some(({ list }) => list.isUploading.peek())) return getString('photoUploadInProgress')
    const areStored = this.photos.every(({ list }) => list.stored.peek().length > 0)
    return areStored ? undefined : getString(kycForms[this.document].photosMissing)
  }

  private getValues(): KycValues {
    return Object.fromEntries([
      ...this.fields.map(({ key, text }) => [key, text.peek()]),
      ...this.photos.map(({ key, list }) => [key, list.stored.peek()[0]?.url]),
    ])
  }

  readonly save = new Submit(async () => {
    await this.kept.withdraw()
    const outcome = await saveKycDocument(this.kyc, this.getValues())
    const isUndone =
      outcome.status === 'offline' || outcome.status === 'refused' || ('isUndone' in outcome && outcome.isUndone)
    // The record may rely on the photos from now on.
    if (!isUndone) for (const { list } of this.photos) list.takeOver()
    this.mayBeSaved ||= !isUndone
    if (!this.mayBeSaved) this.kept.putBack()
    return outcome
  }).run

  readonly leave = () => {
    if (this.kept.leave()) for (const { list } of this.photos) list.drop()
  }
}
