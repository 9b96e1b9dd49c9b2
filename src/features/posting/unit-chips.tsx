import type { DSMasterDataItemModel } from '../../backend/records/ds-master-data-model'
import { ChoiceChip } from '../../ui/buttons/choice-chip'

interface Props {
  units: readonly DSMasterDataItemModel[]
  /** The code of the one that is chosen. */
  chosen: string
  onChoose: (unitId: string) => void
}

/** The units of weight, one beside the other. */
export const UnitChips = ({ units, chosen, onChoose }: Props) => (
  <div class="flex flex-wrap gap-2 py-3">
    {units.map(({ id, value }) => (
      <ChoiceChip key={id} id="select_qty_unit" isSelected={id === chosen} onTap={() => onChoose(id)}>
        <span data-testid="tv_qty_unit">{value}</span>
      </ChoiceChip>
    ))}
  </div>
)
