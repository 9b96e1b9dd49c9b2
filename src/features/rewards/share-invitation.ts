import { AppPreferences } from '../../core/app-preferences'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { sendInvitation } from '../../ui/cards/send-invitation'

/** Invites whoever gets the picture, with the trader's own link. */
export async function shareInvitation() {
  if (tellIfOffline()) return
  sendGlobalEvent('app_referral_refer_now', 'CLICK', { type: 'others' })
  const { referralImageMessage: cardMessage, referralMessage: message } = AppPreferences
  await sendInvitation({ headline: getString('whatsapp_refer_header'), cardMessage, message })
}

/** Reminds somebody who was invited of what he still has to do. */
export async function shareReminder() {
  if (tellIfOffline()) return
  sendGlobalEvent('app_referral_remind_user', 'CLICK', { type: 'others', agent_id: '' })
  const { remindHeaderMessage: headline, remindImageMessage: cardMessage, remindMessage: message } = AppPreferences
  await sendInvitation({ headline, cardMessage, message })
}
