import { recordReader, text } from './fields'

/** Under what name the back end reaches this phone with push messages. */
export const readFCMToken = recordReader({ fcmId: text('fcm_id') })
