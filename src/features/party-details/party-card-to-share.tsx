/*
 * Lays out a profile card of one counterparty, from a titled head through name, picture and rating
 * down to place, commodities and a footer. It draws from the party it is given and from the texts,
 * loads nothing and takes no taps, as suits something meant to be a picture. The ribbon and the
 * location appear only when the party has them.
 */
import { MapPin, Wheat } from 'lucide-preact'
import { getDisplayAddress } from '../../backend/records/district'
import {
  getCommoditiesNames,
  getRatings,
  isGuaranteedPayment,
  type UserAgentModel,
} from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { DividerLine } from '../../ui/cards/divider'
import { GuaranteedPaymentRibbon } from '../../ui/cards/party-profile-card'
import { ShareHead, ShareParty } from '../../ui/cards/share-card'
import { ShareFooter } from '../../ui/cards/share-footer'
import { TimelineFact } from '../../ui/lists/timeline-fact'

/** A counterparty as a picture, for whoever isn't in the app. */
export const PartyCardToShare = ({ party }: { party: UserAgentModel }) => {
  // This is the role of the party pictured, which sets the side and its label. The rating also
  // needs the role of whoever is sharing, hence getUserRoleEnum there.
  const isBuyer = party.role === 'ca'
  return (
    <article class="bg-white">
      <ShareHead title={getString(party.role === 'la' ? 'loaderProfile' : 'commissionAgentProfile')} />
      <div class="h-6" />
      <ShareParty
        side={isBuyer ? 'ca' : 'la'}
        label={isBuyer ? 'labelUserTypeSelectionCA' : 'labelUserTypeSelectionLA'}
        name={party.firstName}
        businessName={party.businessName}
        imageUrl={party.profileImage}
        rating={getRatings(party, getUserRoleEnum())}
      >
        {isGuaranteedPayment(party) && <GuaranteedPaymentRibbon />}
      </ShareParty>
      <DividerLine class="mt-8 text-line" />
      {party.district && (
        <TimelineFact
          icon={MapPin}
          label={getString('location')}
          text={getDisplayAddress(party.district)}
          hasDottedLine
        />
      )}
      <TimelineFact icon={Wheat} label={getString('commodities')} text={getCommoditiesNames(party)} />
      <ShareFooter class="mt-6" />
    </article>
  )
}
