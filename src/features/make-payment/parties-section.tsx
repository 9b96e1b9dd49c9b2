import { Building2, MapPin } from 'lucide-preact'
import { getSides } from '../../backend/orders/order-sides'
import { getDisplayAddress } from '../../backend/records/district'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import type { UserInfoModel } from '../../backend/records/user-profile-data'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { getString, type TextKey } from '../../texts/localization'
import { DividerDottedLine } from '../../ui/cards/divider'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { PersonPicture } from '../../ui/pictures/person-picture'

const photoSize = 48

type Party = Pick<UserInfoModel, 'profileImage' | 'firstName' | 'businessName'> & Pick<UserAgentModel, 'district'>

const PartyRow = ({ side, party }: { side: 'ca' | 'la'; party: Party | undefined }) => {
  const place = party?.district && getDisplayAddress(party.district)
  return (
    <div class="flex items-center gap-4">
      <PersonPicture imageUrl={party?.profileImage} role={side} size={photoSize} />
      <div class="flex min-w-0 flex-col gap-0.5">
        <p class="caption12ptRegular text-ink-soft">{getString(side === 'ca' ? 'buyer' : 'loader')}</p>
        <p class="subTitle1_16ptBold wrap-anywhere text-ink">{party?.firstName}</p>
        <div class="flex flex-wrap gap-x-3">
          {party?.businessName && (
            <TextWithIcon title={party.businessName} icon={<Building2 size={12} class="shrink-0" />} />
          )}
          {place && <TextWithIcon title={place} icon={<MapPin size={12} class="shrink-0" />} />}
        </div>
      </div>
    </div>
  )
}

interface Props {
  counterparty: UserAgentModel | undefined
  /** Stands between the two: the money goes from the upper to the lower. */
  link: TextKey
}

/** Who pays whom. */
export const PartiesSection = ({ counterparty, link }: Props) => {
  const { ca, la } = getSides<Party | undefined>(UserProfileSingleton.userData.value, counterparty)
  return (
    <section class="mx-4 my-3 flex flex-col gap-1 border-l-2 border-green pl-4">
      <PartyRow side="ca" party={ca} />
      <div class="flex items-center gap-2">
        <span class="caption12ptMedium shrink-0 rounded-full bg-ground px-3 py-1 text-ink-soft">{getString(link)}</span>
        <div class="min-w-0 flex-1">
          <DividerDottedLine class="text-line-strong" />
        </div>
      </div>
      <PartyRow side="la" party={la} />
    </section>
  )
}
