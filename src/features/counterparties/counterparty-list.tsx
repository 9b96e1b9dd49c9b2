import { computed, type ReadonlySignal } from '@preact/signals'
import { Component, type ComponentChildren } from 'preact'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getString } from '../../texts/localization'
import { FloatingButton } from '../../ui/buttons/floating-button'
import { PartyPickerCard } from '../../ui/cards/party-picker-card'
import { PagedListView } from '../../ui/lists/paged-list-view'
import type { CounterpartyListController } from './counterparty-list-controller'

interface ListProps {
  controller: CounterpartyListController
  empty: ComponentChildren
  /** Receives the party and his place in the list, counted from 1. Without it the rows are only there to be read. */
  onTap?: (party: UserAgentModel, position: number) => unknown
  /** The id of the party that is marked. */
  selectedId?: ReadonlySignal<string> | undefined
}

interface RowProps extends Pick<ListProps, 'controller' | 'onTap' | 'selectedId'> {
  party: UserAgentModel
}

/** Drawn anew only when he himself is marked, or is no longer. */
class PartyRow extends Component<RowProps> {
  private readonly isSelected = computed(() => {
    const { selectedId, party } = this.props
    return selectedId && selectedId.value === party.userId
  })

  override render({ controller, party, onTap }: RowProps) {
    const position = controller.parties.rows.peek().indexOf(party) + 1
    return (
      <PartyPickerCard
        party={party}
        id={`select_agent_${position}`}
        isSelected={this.isSelected.value}
        onTap={onTap && (() => onTap(party, position))}
        onAddNumber={() => controller.addNumber(party)}
      />
    )
  }
}

const singular = { ca: 'loader', la: 'buyer' } as const
const plural = { ca: 'loaders_lower', la: 'buyers' } as const

const CountHeader = ({ controller: { parties, role } }: Pick<ListProps, 'controller'>) => (
  <h2 class="subTitle2_14ptBold mb-1 bg-ground px-4 py-2 text-ink" data-testid="tv_party_count">
    {parties.total.value} {getString((parties.total.value === 1 ? singular : plural)[role])}
  </h2>
)

export class CounterpartyList extends Component<ListProps> {
  private readonly drawRow = (party: UserAgentModel) => {
    const { controller, onTap, selectedId } = this.props
    return <PartyRow controller={controller} party={party} onTap={onTap} selectedId={selectedId} />
  }

  override render({ controller, empty }: ListProps) {
    const { parties } = controller
    return (
      <PagedListView
        list={parties}
        header={parties.state.value === 'ready' && <CountHeader controller={controller} />}
        empty={empty}
        class="pb-24"
      >
        {this.drawRow}
      </PagedListView>
    )
  }
}

export const getAddPartyTitle = ({ role }: CounterpartyListController) =>
  getString(role === 'la' ? 'add_buyer' : 'add_loader')

export const AddPartyButton = ({ controller }: Pick<ListProps, 'controller'>) => (
  <FloatingButton isAtEnd title={getAddPartyTitle(controller)} onTap={controller.openPhoneBook} />
)

/** Why there is nobody to show. */
export const getEmptyMessage = ({ parties, picker, role }: CounterpartyListController) => {
  // The text of the search is no signal: the state says when it has brought something else.
  if (parties.state.value === 'empty' && picker.searchText) return getString('no_results_found')
  return getString(role === 'ca' ? 'textEmptyLoader' : 'textEmptyBuyers')
}
