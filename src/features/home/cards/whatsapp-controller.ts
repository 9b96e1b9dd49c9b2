import { computed, signal } from '@preact/signals'
import { changeOwnProfile } from '../../../backend/own-profile'
import { UserProfileSingleton } from '../../../backend/records/user-profile-singleton'
import { setWhatsAppConsent } from '../../../backend/rest-client/account'
import { showChange } from '../../../core/loading/changes'
import { showToast } from '../../../core/messages'
import type { Outcome } from '../../../core/outcome'
import { sendGlobalEvent } from '../../../platform/analytics'
import { getFailureReason, tellIfOffline } from '../../../texts/failure-reason'
import { getString } from '../../../texts/localization'

/** Where the answer is lost, his wish is sent once more: his profile may not name it, and twice the same does no harm. */
async function save(isOn: boolean): Promise<Outcome<unknown>> {
  const outcome = await setWhatsAppConsent(isOn)
  return outcome.status === 'unanswered' ? setWhatsAppConsent(isOn) : outcome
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
    const outcome = await save(isOn)
    this.isSaving = false
    if (outcome.status === 'ended') return
    if (outcome.status === 'done') {
      changeOwnProfile({ whatsappConsent: isOn }, { whatsapp_consent: isOn })
      if (isOn) showToast(getString('whatsappNotificationActivated'))
      return showChange()
    }
    this.choice.value = !isOn
    showToast(getFailureReason(outcome))
  }
}
