import { AppPreferences } from '../core/app-preferences'
import { appSignature } from '../platform/sms-code-reader'
import {
  createOTP,
  initiateChangePhone,
  resendOTP,
  trueCallerVerifyUser,
  verifyNumber,
  verifyOTP,
  verifyOtpForChangePhone,
} from './rest-client/account'

/** Ten digits, the first from 6 to 9. */
export const isValidMobile = (text: string) => /^[6-9]\d{9}$/.test(text)

const mobileNumberInput = (mobile: string, { link = '', sign = appSignature } = {}) => ({
  mobile_number: mobile,
  is_internal: AppPreferences.isInternalTesting,
  referral_link: link,
  sign,
})

/** The requests of a sign-in, and of a change of the trader's number. */
export const LoginFlowRepository = {
  /** `link` is the login link from which the number came. */
  createOTP: (mobile: string, link = '') => createOTP(mobileNumberInput(mobile, { link })),
  resendOTP: (mobile: string) => resendOTP(mobileNumberInput(mobile)),
  verifyOTP: (mobile: string, otp: string) =>
    verifyOTP({
      mobile_number: mobile,
      otp: otp.trim(),
      device_id: AppPreferences.uuid,
      fcm_id: AppPreferences.fcmId,
    }),
  /** The profile as the caller-identity service has signed it. */
  trueCallerLogin: ({ payload, signature }: { payload: string; signature: string }) =>
    trueCallerVerifyUser({ payload, signature }),

  /** Whether a number can become the trader's new one. */
  verifyPhoneNumber: verifyNumber,
  initiateChangePhone: (mobile: string) => initiateChangePhone(mobileNumberInput(mobile, { sign: '' })),
  verifyNewNumber: (mobile: string, otp: string) => verifyOtpForChangePhone({ mobile_number: mobile, otp }),
}
