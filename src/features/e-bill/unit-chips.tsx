import type { Signal } from '@preact/signals'
import { Check } from 'lucide-preact'
import type { UnitModel } from '../../backend/records/dash-board-config-model'
import { Pressable } from '../../ui/buttons/pressable'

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
    {units.map((unit) => {
      const isSelected = unit.id === chosen.value.id
      return (
        <Pressable
          key={unit.id}
          id={`${id}_${unit.id}`}
          isSelected={isSelected}
          onTap={() => {
            chosen.value = unit
          }}
          class={`flex shrink-0 items-center gap-1 rounded-full border px-3 py-1.5 ${
            isSelected
              ? 'subTitle2_14ptBold border-berry bg-berry text-white'
              : 'subTitle2_14ptMedium border-line-strong bg-white text-ink'
          }`}
        >
          {isSelected && <Check size={16} strokeWidth={2.5} class="shrink-0" />}
          {prefix}
          {unit.value}
        </Pressable>
      )
    })}
  </div>
)
