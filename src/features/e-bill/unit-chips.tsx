import type { Signal } from '@preact/signals'
import type { UnitModel } from '../../backend/records/dash-board-config-model'
import { ChoiceChip } from '../../ui/buttons/choice-chip'

interface Props {
  units: readonly UnitModel[]
  chosen: Signal<UnitModel>
  /** What stands before the name: "Per Kg". */
  prefix?: string
  id: string
}

/** Lets a trader choose one of the units by its name. */
export const UnitChips = ({ units, chosen, prefix = '', id }: Props) => (
  <div class="-mx-4 flex gap-2 overflow-x-auto px-4 py-2">
    {units.map((unit) => (
      <ChoiceChip
        key={unit.id}
        id={`${id}_${unit.id}`}
        isSelected={unit.id === chosen.value.id}
        onTap={() => {
          chosen.value = unit
        }}
      >
        {prefix}
        {unit.value}
      </ChoiceChip>
    ))}
  </div>
)
