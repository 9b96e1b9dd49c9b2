import { consent, data } from '../envelopes'
import { readFCMToken } from '../records/fcm-token'
import { readUserAgentModel } from '../records/user-agent-model'
import { readUserProfileData } from '../records/user-profile-data'
import { get, path, post, postNote, put, putNote } from '../rest'

// Signing in
export const createOTP = postNote('APP', '/account/create_otp', data(readUserAgentModel))
export const resendOTP = postNote('APP', '/account/resend_otp', data(readUserAgentModel))
export const verifyOTP = postNote('APP', '/account/verify_otp', data(readUserAgentModel))
export const trueCallerVerifyUser = post('APP', '/v2/account/truecaller/verify/user', data(readUserAgentModel))
export const verifyNumber = get(
  'APP',
  (mobile: string) => ({ path: path`/account/contact/exists/${mobile}` }),
  data(readUserAgentModel),
)

// The own profile
export const addOrUpdateUserDetails = put('APP', '/account/user/form', data())
export const changeProfile = put('APP', '/account/profile/edit', consent)
export const setWhatsAppConsent = put(
  'APP',
  (whatsAppConsent: boolean) => ({ path: '/account/profile/edit', body: { whatsapp_consent: whatsAppConsent } }),
  data(readUserProfileData),
)
export const initiateChangePhone = postNote('APP', '/account/update/contact/initiate', data(readUserAgentModel))
export const verifyOtpForChangePhone = post('APP', '/account/update/contact/verify', data(readUserAgentModel))

// This phone, and what its owner thinks of the app
export const updateFCMToken = putNote(
  'APP',
  (phone: { deviceId: string }) => ({ path: path`/account/update/device/fcm/${phone.deviceId}`, body: phone }),
  data(readFCMToken),
)
export const submitFeedback = post(
  'APP',
  (rating: string, comment: string, tags: readonly string[]) => ({
    path: '/v2/account/app/submitfeedback',
    body: { rating, comment, tags },
  }),
  consent,
)
export const submitRating = post(
  'APP',
  (action: string, rating: string) => ({
    path: '/account/update/rating/action',
    body: { rating_action: action, rating },
  }),
  consent,
)
