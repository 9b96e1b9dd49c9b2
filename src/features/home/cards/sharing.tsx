import { AppPreferences } from '../../../core/app-preferences'
import { shareImageFromUrl, shareText } from '../../../platform/share'
import { getString } from '../../../texts/localization'
import { finishSharing } from '../../../ui/cards/finish-sharing'
import { InvitationCard } from '../../../ui/cards/invitation-card'
import { shareDrawing } from '../../../ui/cards/share-drawing'
import { withLoader } from '../../../ui/overlays/loader'

/** The trader's own link goes out with a picture that says who invites, and what it brings. */
export function shareReferral(message: string) {
  const { referralLink, referralImageMessage } = AppPreferences
  const card = <InvitationCard headline={getString('whatsapp_refer_header')} message={referralImageMessage} />
  return finishSharing(withLoader(shareDrawing(card, { message, referralLink })))
}

/** The operator's words go out with his picture, where he has sent one. */
export const shareInvitation = (message: string, image: string) =>
  finishSharing(image ? withLoader(shareImageFromUrl(image, { message })) : shareText(message))
