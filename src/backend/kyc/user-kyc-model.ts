import { ddMMMMyyyyNoHyphen, formattedDateFromDateTime, getDateFromString } from '../../core/dates'
import { getMapCheckedTruth, type JsonMap } from '../../core/json-readers'
import { code, flag, recordReader, text } from '../records/fields'

/** What each document consists of, by the keys under which it is sent. */
const documents = {
  aadhaar: ['aadhar_id', 'aadhar_front_image', 'aadhar_back_image'],
  pan: ['pan_image', 'pan_id'],
  business: ['company_name', 'phone', 'city', 'pin_code', 'address', 'address_proof_image'],
} as const

export type KycDocument = keyof typeof documents
export type KycKey = (typeof documents)[KycDocument][number]
export type KycValues = Partial<Record<KycKey, string>>

/** One text or photo, and what the operator says of it. */
export interface KycEntry {
  /** Nothing until he has sent it in. */
  value: string | undefined
  isWrong: boolean
  reason: string
}

const readEntry =
  (key: KycKey) =>
  (map: JsonMap): KycEntry => ({
    value: text(key)(map) || undefined,
    isWrong: flag(`wrong_${key}`)(map),
    reason: text(`error_${key}`)(map),
  })

const keys: readonly KycKey[] = Object.values(documents).flat()

export type UserKycModel = ReturnType<typeof readUserKycModel>

/** The papers by which a trader proves who he is, and how far they have got. */
export const readUserKycModel = recordReader({
  kycId: text('kyc_id'),
  kycStatus: code('kyc_status'),
  /** The back end has all that it needs for a review; nothing where it doesn't say. */
  dataUploadCompleted: (map) => getMapCheckedTruth(map, 'data_upload_completed', undefined),
  lastSubmittedOn: text('last_submitted_on'),
  statusChangedOn: text('status_changed_on'),
  entries: (map) =>
    Object.fromEntries(keys.map((key) => [key, readEntry(key)(map)])) as Readonly<Record<KycKey, KycEntry>>,
})

export const isFilled = ({ entries }: UserKycModel, document: KycDocument) =>
  documents[document].every((key) => entries[key].value !== undefined)

/** Something of the document was rejected. */
export const isFlagged = ({ entries }: UserKycModel, document: KycDocument) =>
  documents[document].some((key) => entries[key].isWrong)

const allDocuments = Object.keys(documents) as KycDocument[]

export const isDataUploadComplete = (kyc: UserKycModel) =>
  kyc.dataUploadCompleted === true &&
  allDocuments.every((document) => isFilled(kyc, document) && !isFlagged(kyc, document))

const shownDate = (date: string) => {
  const moment = getDateFromString(date)
  return moment ? formattedDateFromDateTime(moment, ddMMMMyyyyNoHyphen) : ''
}

export const getLastSubmittedDate = ({ lastSubmittedOn }: UserKycModel) => shownDate(lastSubmittedOn)
export const getStatusUpdatedDate = ({ statusChangedOn }: UserKycModel) => shownDate(statusChangedOn)
