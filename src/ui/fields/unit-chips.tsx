import { ChoiceChip } from '../buttons/choice-chip'

interface Unit<Id> {
  id: Id
  value: string
}

interface Props<Id, Item extends Unit<Id>> {
  units: readonly Item[]
  chosen: Id
  onChoose: (unit: Item) => unknown
  /** What stands before the name: "Per Kg". */
  prefix?: string
  getId: (unit: Item) => string
  /** Of the name alone. */
  nameId?: string
  class?: string
}

/** The units of weight, one beside the other. */
export const UnitChips = <Id extends string | number, Item extends Unit<Id>>({
  units,
  chosen,
  onChoose,
  prefix = '',
  getId,
  nameId,
  class: look = 'flex-wrap py-3',
}: Props<Id, Item>) => (
  <div class={`flex gap-2 ${look}`}>
    {units.map((unit) => (
      <ChoiceChip key={unit.id} id={getId(unit)} isSelected={unit.id === chosen} onTap={() => onChoose(unit)}>
        <span data-testid={nameId}>
          {prefix}
          {unit.value}
        </span>
      </ChoiceChip>
    ))}
  </div>
)
