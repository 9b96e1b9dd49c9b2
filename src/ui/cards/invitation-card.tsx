/*
 * Draws an invitation from two texts handed in and from the preferences: the inviter's name, the
 * reward with its currency, and the address of the picture at the foot. The preferences are read
 * while rendering, so they must be filled before the card is drawn. The name goes into the
 * headline as a bold element, not as part of the string.
 */
import { AppPreferences } from '../../core/app-preferences'
import { getFormattedAmount } from '../../core/money'
import { InvitationPicture } from '../pictures/invitation-picture'
import { NetworkImageView } from '../pictures/network-image-view'
import { ZorviMark } from '../pictures/zorvi-mark'
import { RichText } from './rich-text'

interface Props {
  /** "%s" is the trader's own name. */
  headline: string
  /**
   * Shown as it is, without a place for values, right above the reward.
   */
  message: string
}

/** A picture for whoever isn't in the app yet: who invites him, and what it brings. */
export const InvitationCard = ({ headline, message }: Props) => {
  const { userName, referralCurrency, referralAmount, marketPlaceUrl } = AppPreferences
  return (
    <article class="flex flex-col bg-green-soft p-6 text-ink">
      <div class="flex items-start justify-between">
        <InvitationPicture size={96} />
        <span class="flex items-center gap-1 text-green-dark">
          <ZorviMark size={32} />
          <span class="h4_20ptBold">Zorvi</span>
        </span>
      </div>
      <RichText text={headline} values={[<b>{userName}</b>]} class="h4_20ptRegular mt-6 mb-4" />
      <p class="subTitle1_16ptRegular">{message}</p>
      <p class="h2_32ptBold mt-2 mb-9">
        {referralCurrency}
        {getFormattedAmount(referralAmount)}
      </p>
      <NetworkImageView
        imageUrl={marketPlaceUrl}
        width={263}
        height={40}
        fit="contain"
        class="self-end *:object-right"
      />
    </article>
  )
}
