/*
 * Shows the filter by counterparty in one of two forms: an invitation to pick someone, or the
 * chosen party with a button to clear it. Which one appears depends only on whether a party is
 * passed in. Picking and clearing are left to the caller's callbacks, and the bar changes once the
 * caller passes another party.
 */
import { Building2, CirclePlus, CircleX } from 'lucide-preact'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { PersonPicture } from '../../ui/pictures/person-picture'
import { getWording } from './payment-wording'

/**
 * Shared by both forms, so the bar keeps its padding, shadow and layer when one replaces the
 * other.
 */
const frame = 'relative z-5 flex w-full items-center gap-4 bg-white px-4 py-3 text-left shadow-md shadow-shadow'

const NoCounterparty = ({ onSelect }: { onSelect: () => unknown }) => (
  <Pressable id="select_counterparty" onTap={onSelect} class={frame}>
    <CirclePlus size={48} strokeWidth={1} class="shrink-0 text-green" />
    <span class="min-w-0">
      <span class="subTitle1_16ptMedium block text-ink">{getWording('filterByParty')}</span>
      <span class="caption12ptRegular block text-ink-soft">{getWording('howToFilter')}</span>
    </span>
  </Pressable>
)

const photoSize = 64

const ChosenCounterparty = ({ party, onClear }: { party: UserAgentModel; onClear: () => unknown }) => {
  // Any role but 'ca' is treated as 'la'. The picture and the small heading both go by this flag:
  // a buyer is the one who pays, the other side the one who receives.
  const isBuyer = party.role === 'ca'
  return (
    <div class={`tight:flex-wrap ${frame}`} data-testid="chosen_counterparty">
      <PersonPicture imageUrl={party.profileImage} role={isBuyer ? 'ca' : 'la'} size={photoSize} />
      <div class="min-w-0 flex-1 tight:order-last tight:basis-full">
        <p class="overLine10ptMedium text-ink-soft">
          {getString(isBuyer ? '104_MP_CA_paid_by' : '104_MP_CA_Recipient').toUpperCase()}
        </p>
        <p class="subTitle1_16ptMedium truncate text-ink">{party.firstName}</p>
        {party.businessName && (
          <TextWithIcon
            title={party.businessName}
            icon={<Building2 size={12} class="shrink-0 text-ink-faint" />}
            isOneLine
          />
        )}
      </div>
      <Pressable
        id="clear_counterparty"
        label={getString('clearAllFilter')}
        onTap={onClear}
        class="-mr-2 ml-auto flex shrink-0 rounded-full p-2 text-ink-soft"
      >
        <CircleX size={24} strokeWidth={1.5} />
      </Pressable>
    </div>
  )
}

interface Props {
  /**
   * Undefined stands for no filter, which brings up the invitation.
   */
  party: UserAgentModel | undefined
  onSelect: () => unknown
  onClear: () => unknown
}

/** Whose orders are listed: those of one counterparty, or of all until he picks one. */
export const CounterpartyFilter = ({ party, onSelect, onClear }: Props) =>
  party ? <ChosenCounterparty party={party} onClear={onClear} /> : <NoCounterparty onSelect={onSelect} />
