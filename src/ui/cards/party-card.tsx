/*
 * Shows the party of a payment with picture, name and, where there is one, district. Two roles are
 * at work: the party's own goes to the picture, with anything but "ca" taken as "la", while the
 * user's role chooses the caption, so a "ca" reads that he pays and others that they record a
 * payment.
 */
import { getDisplayAddress } from '../../backend/records/district'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { PersonPicture } from '../pictures/person-picture'

const photoSize = 60

/** Whom a payment is for, above what is to be chosen or filled in for it. */
export const PartyCard = ({ party }: { party: UserAgentModel }) => (
  <div class="flex items-center gap-4 bg-white p-4 shadow-md shadow-shadow" data-testid="party_card">
    <PersonPicture imageUrl={party.profileImage} role={party.role === 'ca' ? 'ca' : 'la'} size={photoSize} />
    <div class="flex min-w-0 flex-col gap-0.5">
      <p class="overLine10ptRegular text-ink-soft">
        {getString(getUserRoleEnum() === 'ca' ? 'payingTo' : 'paymentRecordingFor').toUpperCase()}
      </p>
      <p class="subTitle1_16ptBold wrap-anywhere text-ink">{party.firstName}</p>
      {party.district && <p class="body2_14ptRegular text-ink-soft">{getDisplayAddress(party.district)}</p>}
    </div>
  </div>
)
