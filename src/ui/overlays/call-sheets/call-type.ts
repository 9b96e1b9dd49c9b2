import { AppPreferences } from '../../../core/app-preferences'

/** How a counterparty is called: connected and recorded by the back end, from the phone's dialler, or through customer care. */
export type DSCallRecordingType = 'RECORD_CALL' | 'PHONE_DIALER' | 'MANAGED_CLIENT'

/** `isManagedClient` says whether customer care speaks for the one who is called. */
export function getCallType(isManagedClient = false): DSCallRecordingType {
  if (isManagedClient) return 'MANAGED_CLIENT'
  return AppPreferences.callRecordFacility ? 'RECORD_CALL' : 'PHONE_DIALER'
}

/** Customer care's own number, or the helpline while the operator has named none. */
export const getCareNumber = () => AppPreferences.opsCareNumber || AppPreferences.helpNumber
