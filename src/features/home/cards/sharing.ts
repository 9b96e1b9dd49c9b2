import { AppPreferences } from '../../../core/app-preferences'
import { shareText } from '../../../platform/share'
import { getString } from '../../../texts/localization'
import { finishSharing, shareFromAddress } from '../../../ui/cards/finish-sharing'
import { sendInvitation } from '../../../ui/cards/send-invitation'

/** The trader's own link, with the words that the home screen brings for it. */
export const shareReferral = (message: string) =>
  sendInvitation({
    headline: getString('whatsapp_refer_header'),
    cardMessage: AppPreferences.referralImageMessage,
    message,
  })

/** The operator's words go out with his picture, where he has sent one. */
export const shareInvitation = (message: string, image: string) =>
  image ? shareFromAddress(image, 'jpg', message) : finishSharing(shareText(message))
