import { computed, signal } from '@preact/signals'
import { fetchOwnProfile } from '../../../backend/own-profile'
import { UserProfileSingleton } from '../../../backend/records/user-profile-singleton'
import { setWhatsAppConsent } from '../../../backend/rest-client/account'
import { showChange } from '../../../core/changes'
import { showToast } from '../../../core/messages'
import type { Outcome } from '../../../core/outcome'
import { sendGlobalEvent } from '../../../platform/analytics'
import { getFailureReason, tellIfOffline } from '../../../texts/failure-reason'
import { getString } from '../../../texts/localization'

/** Whether it is now as the trader wants it. Where the answer is lost, his profile says so. */
async function isDone(outcome: Outcome<unknown>, isOn: boolean) {
  if (outcome.status !== 'unanswered') return outcome.status === 'done'
  const profile = await fetchOwnProfile()
  return profile.status === 'done' && profile.value.whatsappConsent === isOn
}

/** Lets the operator write to the trader on WhatsApp, or no longer. */
export class WhatsAppController {
  /** What he has chosen here; until then his profile says it, which may still be on its way. */
  private readonly choice = signal<boolean | undefined>(undefined)
  readonly isOn = computed(() => this.choice.value ?? UserProfileSingleton.userData.value?.whatsappConsent ?? false)

  private isSaving = false

  /** The switch moves at once, and back when that couldn't be saved. He may go on meanwhile. */
  readonly changeState = async (isOn: boolean) => {
    if (tellIfOffline()) return
    if (this.isSaving) return
    this.isSaving = true
    sendGlobalEvent('app_whatsapp_consent', 'CLICK', { screen: 'home', action: isOn ? 'on' : 'off' })
    this.choice.value = isOn
    const outcome = await setWhatsAppConsent(isOn)
    const isSaved = await isDone(outcome, isOn)
    this.isSaving = false
    if (outcome.status === 'ended') return
    if (isSaved) {
      if (isOn) showToast(getString('whatsappNotificationActivated'))
      return showChange()
    }
    this.choice.value = !isOn
    showToast(getFailureReason(outcome))
  }
}
