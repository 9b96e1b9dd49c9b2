import { AppPreferences } from '../../core/app-preferences'
import { readWithLoader } from '../overlays/loader'
import { drawToShare } from './draw-to-share'
import { shareWhenReady } from './finish-sharing'
import { InvitationCard } from './invitation-card'

interface Invitation {
  /** What the picture says. */
  headline: string
  cardMessage: string
  message: string
}

/** The trader's own link goes out with a picture that says who invites, and what it brings. */
export const sendInvitation = ({ headline, cardMessage, message }: Invitation) => {
  const card = <InvitationCard headline={headline} message={cardMessage} />
  return shareWhenReady(readWithLoader(drawToShare(card)), `${message} ${AppPreferences.referralLink}`.trim())
}
