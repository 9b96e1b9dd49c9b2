import { AppPreferences } from '../../core/app-preferences'
import { withLoader } from '../overlays/loader'
import { finishSharing } from './finish-sharing'
import { InvitationCard } from './invitation-card'
import { shareDrawing } from './share-drawing'

interface Invitation {
  /** What the picture says. */
  headline: string
  cardMessage: string
  message: string
}

/** The trader's own link goes out with a picture that says who invites, and what it brings. */
export const sendInvitation = ({ headline, cardMessage, message }: Invitation) => {
  const card = <InvitationCard headline={headline} message={cardMessage} />
  return finishSharing(withLoader(shareDrawing(card, { message, referralLink: AppPreferences.referralLink })))
}
