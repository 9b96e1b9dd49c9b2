import { signal } from '@preact/signals'
import { editOwnProfile } from '../../backend/profile-edit'
import { AppPreferences } from '../../core/app-preferences'
import { showChange } from '../../core/loading/changes'
import { showToast } from '../../core/messages'
import { callSystemAuth } from '../../platform/authenticator'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'

/** Whether the phone has let its owner through. If not, he is told. */
export async function authenticate(): Promise<boolean> {
  const isOwner = await callSystemAuth()
  if (!isOwner) showToast(getString('authentication_failed'))
  return isOwner
}

/** Switches the lock before the trader's money on and off. */
export class LockController {
  readonly isOn = signal(AppPreferences.securityEnableOnAppLevel)
  readonly isRecording = signal(false)

  /** Only the owner of the phone may do it, in either direction. True once it is done; he may leave the page before. */
  readonly switchTo = async (isOn: boolean): Promise<boolean> => {
    if (!(await authenticate()) || this.isRecording.peek()) return false
    this.isRecording.value = true
    const outcome = await editOwnProfile('security', { securityCheckEnabled: isOn }).finally(() => {
      this.isRecording.value = false
    })
    if (outcome.status === 'ended') return false
    if (outcome.status !== 'done') {
      showToast(getFailureReason(outcome, 'toast_info_unavailable_connect'))
      return false
    }
    AppPreferences.securityEnableOnAppLevel = isOn
    AppPreferences.securityCheckEnabledFromBackend = isOn
    if (!isOn) AppPreferences.securityDisableByUser = true
    this.isOn.value = isOn
    showChange()
    return true
  }
}
