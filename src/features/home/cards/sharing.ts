import { AppPreferences } from '../../../core/app-preferences'
import { shareImageFromUrl, shareText } from '../../../platform/share'
import { getString } from '../../../texts/localization'
import { finishSharing } from '../../../ui/cards/finish-sharing'
import { sendInvitation } from '../../../ui/cards/send-invitation'
import { withLoader } from '../../../ui/overlays/loader'

/** The trader's own link, with the words that the home screen brings for it. */
export const shareReferral = (message: string) =>
  sendInvitation({
    headline: getString('whatsapp_refer_header'),
    cardMessage: AppPreferences.referralImageMessage,
    message,
  })

/** The operator's words go out with his picture, where he has sent one. */
export const shareInvitation = (message: string, image: string) =>
  finishSharing(image ? withLoader(shareImageFromUrl(image, { message })) : shareText(message))
