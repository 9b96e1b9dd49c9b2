/*
 * Draws an invitation card and shares it with the trader's link, either to invite somebody or to
 * remind him. Both exported functions check the connection, report the tap and pass their own
 * texts to one common function.
 */
import { AppPreferences } from '../../core/app-preferences'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { finishSharing } from '../../ui/cards/finish-sharing'
import { InvitationCard } from '../../ui/cards/invitation-card'
import { shareDrawing } from '../../ui/cards/share-drawing'
import { withLoader } from '../../ui/overlays/loader'

/**
 * The first two texts are drawn on the card, the third goes out beside it with the link. All three
 * are strings, so a wrong order would still compile.
 */
async function share(headline: string, cardMessage: string, message: string) {
  const card = <InvitationCard headline={headline} message={cardMessage} />
  await finishSharing(withLoader(shareDrawing(card, { message, referralLink: AppPreferences.referralLink })))
}

/** Invites whoever gets the picture, with the trader's own link. */
export async function shareInvitation() {
  // Comes before the event, so a tap without a connection isn't counted.
  if (tellIfOffline()) return
  sendGlobalEvent('app_referral_refer_now', 'CLICK', { type: 'others' })
  const { referralImageMessage, referralMessage } = AppPreferences
  await share(getString('whatsapp_refer_header'), referralImageMessage, referralMessage)
}

/** Reminds somebody who was invited of what he still has to do. */
export async function shareReminder() {
  if (tellIfOffline()) return
  sendGlobalEvent('app_referral_remind_user', 'CLICK', { type: 'others', agent_id: '' })
  const { remindHeaderMessage, remindImageMessage, remindMessage } = AppPreferences
  await share(remindHeaderMessage, remindImageMessage, remindMessage)
}
