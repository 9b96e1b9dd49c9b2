/*
 * Shows one counterparty centred in a column: photo with rating, name, place, business,
 * commodities and, last, the ribbon for guaranteed payment. Nothing in it can be tapped and it
 * keeps no state, so it depends on the party, on the viewer's role read at each render, and on how
 * `writePlace` words the district. Parts without data are left out, except the commodities line,
 * which is always there.
 */
import { Building2, MapPin, Star } from 'lucide-preact'
import { getDisplayAddress } from '../../backend/records/district'
import {
  getCommoditiesNames,
  getRatings,
  isGuaranteedPayment,
  type UserAgentModel,
} from '../../backend/records/user-agent-model'
import { getPartyRole, getUserRoleEnum } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { ManagedClientMark } from './party-picker-card'
import { RatedPhoto } from './rating'
import { TextWithIcon } from './text-with-icon'

/**
 * The clip path cuts a notch 12 pixels deep into the left and the right end; the side padding must
 * stay larger than that, or the star and the text would be cut. The card in lists has a ribbon of
 * its own with the same name and another shape.
 */
export const GuaranteedPaymentRibbon = () => (
  <span class="subTitle2_14ptBold mt-3 flex items-center gap-2 bg-blue-dark px-6 py-1.5 text-white [clip-path:polygon(0_0,100%_0,calc(100%-12px)_50%,100%_100%,0_100%,12px_50%)]">
    <Star size={16} class="fill-sun text-sun" />
    {getString('gauranted_payment')}
  </span>
)

interface Props {
  party: UserAgentModel
  /**
   * Lets a screen word the place in its own way. It is called only when the party has a district,
   * so it needn't deal with a missing one.
   */
  writePlace?: typeof getDisplayAddress
}

/** Who a counterparty is, at the head of the screens that are about him. */
export const PartyProfileCard = ({ party, writePlace = getDisplayAddress }: Props) => {
  // `businessName` serves as the main name of a managed client and as a line of its own for
  // others, so both conditions below have to change together.
  const { district, businessName, isManagedClient } = party
  const viewer = getUserRoleEnum()
  return (
    <div class="flex flex-col items-center bg-white p-4 text-center text-ink">
      <RatedPhoto imageUrl={party.profileImage} rating={getRatings(party, viewer)} role={getPartyRole(viewer)} />
      <p class="subTitle1_16ptMedium mt-3 wrap-anywhere">{isManagedClient ? businessName : party.firstName}</p>
      {isManagedClient && (
        <span class="mt-1">
          <ManagedClientMark />
        </span>
      )}
      {district && (
        <TextWithIcon
          title={writePlace(district)}
          icon={<MapPin size={12} class="shrink-0" />}
          class="caption12ptRegular mt-1 gap-1 text-ink-soft"
        />
      )}
      {!isManagedClient && businessName && (
        <TextWithIcon
          title={businessName}
          icon={<Building2 size={12} class="shrink-0 text-berry" />}
          isOneLine
          class="caption12ptMedium mt-1 max-w-full gap-1"
        />
      )}
      <p class="caption12ptRegular mt-3 max-w-full truncate">
        {getString('commodities')}: <span class="subTitle2_14ptMedium">{getCommoditiesNames(party)}</span>
      </p>
      {isGuaranteedPayment(party) && <GuaranteedPaymentRibbon />}
    </div>
  )
}
