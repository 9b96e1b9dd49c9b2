import type { KycDocument, KycKey } from '../../backend/kyc/user-kyc-model'
import { containEmoji, containSpecialChars } from '../../core/text-checks'
import type { TextKey } from '../../texts/localization'
import { digitsUpTo, mobileNumber } from '../../ui/fields/digit-formatters'
import type { TextFormatter } from '../../ui/fields/edits'
import { codeOf, lettersOnly } from '../../ui/fields/text-formatters'

export interface KycField {
  key: KycKey
  id: string
  label: TextKey
  isNumber?: boolean
  formatters?: readonly TextFormatter[]
  /** Whether what the formatters let through can be right. */
  isRight: (text: string) => boolean
  missing: TextKey
  wrong: TextKey
  /** The name of its text in the event of a submission, where that tells it. */
  event?: string
}

export interface KycPhoto {
  key: KycKey
  id: string
  removeId: string
  label: TextKey
  sheetTitle: TextKey
  /** The photo's name in the events. */
  screen: string
  /** What is said when only this photo was rejected. */
  rejected: TextKey
}

export interface KycFormTexts {
  title: TextKey
  heading: TextKey
  photoTitle: TextKey
  /** Which papers will do as a proof. */
  moreInfo?: TextKey
  saveId: string
  event: string
  fields: readonly KycField[]
  photos: readonly KycPhoto[]
  photosMissing: TextKey
  photosRejected: TextKey
}

const anyText = () => true

/** The form of each document. */
export const kycForms: Readonly<Record<KycDocument, KycFormTexts>> = {
  aadhaar: {
    title: 'textAadhaarCardDetails',
    heading: 'addYourAadhaarCardDetails',
    photoTitle: 'textAadhaarCardProof',
    saveId: 'btnSubmitAadharDetails',
    event: 'app_kyc_details_aadhaar',
    fields: [
      {
        key: 'aadhar_id',
        id: 'etAadhaarNumber',
        label: 'textAadhaarCardNumber',
        isNumber: true,
        formatters: [digitsUpTo(16)],
        isRight: (text) => text.length >= 12 && !containEmoji(text) && !containSpecialChars(text),
        missing: 'emptyAadharCardError',
        wrong: 'aadharCardError',
      },
    ],
    photos: [
      {
        key: 'aadhar_front_image',
        id: 'btnUploadAadhaarFrontPhoto',
        removeId: 'btnRemoveFrontPhoto',
        label: 'textUploadAadhaarFrontsidePhoto',
        sheetTitle: 'textUploadAadhaarFrontside',
        screen: 'aadhaar_front',
        rejected: 'aadharCardFrontPhotoError',
      },
      {
        key: 'aadhar_back_image',
        id: 'btnUploadAadhaarFrontPhoto',
        removeId: 'btnRemoveBackPhoto',
        label: 'textUploadAadhaarBacksidePhoto',
        sheetTitle: 'textUploadAadhaarBackside',
        screen: 'aadhaar_back',
        rejected: 'aadharCardBackPhotoError',
      },
    ],
    photosMissing: 'aadharCardPhotoError',
    photosRejected: 'toastAadhaarCardUploadingFailed',
  },
  pan: {
    title: 'headerPANCardDetails',
    heading: 'textPanCardDetailsAdd',
    photoTitle: 'textPanCardProof',
    saveId: 'btnSubmitPanDetails',
    event: 'app_kyc_details_pan',
    fields: [
      {
        key: 'pan_id',
        id: 'etPanCardDetails',
        label: 'textPanCardNumber',
        formatters: codeOf(10),
        isRight: (text) => text.length === 10 && /\d/.test(text),
        missing: 'emptyPanCardLable',
        wrong: 'panCardError',
      },
    ],
    photos: [
      {
        key: 'pan_image',
        id: 'uploadPanCardPhoto',
        removeId: 'btnRemovePanCardPhoto',
        label: 'textUploadPanCardPhoto',
        sheetTitle: 'textUploadPANCard',
        screen: 'pan',
        rejected: 'toastPanCardUploadingFailed',
      },
    ],
    photosMissing: 'panProofImageError',
    photosRejected: 'toastPanCardUploadingFailed',
  },
  business: {
    title: 'headerBusinessDetails',
    heading: 'textHeaderKycBusinessDetails',
    photoTitle: 'textWorkAddressProof',
    moreInfo: 'businessMoreInfo',
    saveId: 'btnSubmitBusinessDetails',
    event: 'app_kyc_details_business',
    fields: [
      {
        key: 'company_name',
        id: 'etBusinessName',
        label: 'hintTextBusiness',
        formatters: [lettersOnly],
        isRight: anyText,
        missing: 'emptyBusinessNameError',
        wrong: 'businessNameError',
        event: 'business_name',
      },
      {
        key: 'phone',
        id: 'etAlternatePhoneNumber',
        label: 'hintAlternateMobileNumber',
        isNumber: true,
        formatters: [mobileNumber],
        isRight: (text) => text.length === 10,
        missing: 'emptyAlternateNumberError',
        wrong: 'alternateMobileNumberError',
        event: 'alt_mobile',
      },
      {
        key: 'address',
        id: 'etBusinessAddress',
        label: 'hintWorkAddress',
        isRight: (text) => !containEmoji(text),
        missing: 'emptyAddressError',
        wrong: 'workAddressError',
        event: 'work_address',
      },
      {
        key: 'city',
        id: 'etCity',
        label: 'hintCity',
        formatters: [lettersOnly],
        isRight: anyText,
        missing: 'emptyCityError',
        wrong: 'cityError',
        event: 'city',
      },
      {
        key: 'pin_code',
        id: 'etPinCode',
        label: 'hintPincode',
        isNumber: true,
        formatters: [digitsUpTo(6)],
        isRight: (text) => text.length === 6,
        missing: 'emptyPinCodeError',
        wrong: 'pinCodeError',
        event: 'pin',
      },
    ],
    photos: [
      {
        key: 'address_proof_image',
        id: 'uploadBusinessProfImage',
        removeId: 'btnRemoveBusinessProfImage',
        label: 'textUploadWorkAddressPhoto',
        sheetTitle: 'work_address_proof',
        screen: 'address_proof',
        rejected: 'toastBusinessUploadingFailed',
      },
    ],
    photosMissing: 'addressProofImageError',
    photosRejected: 'toastBusinessUploadingFailed',
  },
}
