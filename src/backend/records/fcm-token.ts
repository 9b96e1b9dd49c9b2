import { recordReader, text } from './fields'

export type FCMToken = ReturnType<typeof readFCMToken>

/** Under what name the back end reaches this phone with push messages. */
export const readFCMToken = recordReader({ fcmId: text('fcm_id') })
