import { AppPreferences } from '../core/app-preferences'
import { receiveCrashRecords, recordError, setCustomData } from '../core/crash-records'
import { onLogOut } from '../core/session'
import { tellProvider } from './providers'

const longestText = 4000

/** Sends on what the app records, and records what nobody has caught. */
export function startCrashReporter() {
  addEventListener('error', ({ error, message }) => recordError(error ?? message))
  addEventListener('unhandledrejection', ({ reason }) => recordError(reason))
  receiveCrashRecords((record) =>
    tellProvider('crashes', { ...record, text: record.text.slice(0, longestText) }, record.kind),
  )
}

/** Lets support find the reports of the trader who is signed in. */
export function nameTraderInCrashReports() {
  const { userId, userName, mobileNumber } = AppPreferences
  if (userId) setCustomData('userId', userId)
  if (userName) setCustomData('userName', userName)
  if (mobileNumber) setCustomData('mobile', mobileNumber)
}

onLogOut('identity', () => {
  for (const key of ['userId', 'userName', 'mobile']) setCustomData(key, '')
})
