import { Component, createRef } from 'preact'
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
}

const distance = 16

/** The units of weight in one row, which is reached with the thumb where it is longer than the page is wide. */
export class UnitChips<Id extends string | number, Item extends Unit<Id>> extends Component<Props<Id, Item>> {
  private readonly row = createRef<HTMLDivElement>()

  override componentDidMount() {
    this.showChosen()
  }

  override componentDidUpdate({ chosen }: Props<Id, Item>) {
    if (chosen !== this.props.chosen) this.showChosen()
  }

  private showChosen() {
    const row = this.row.current!
    const chip = row.querySelector('[aria-pressed=true]')?.getBoundingClientRect()
    if (!chip) return
    const view = row.getBoundingClientRect()
    const before = chip.left - distance - view.left
    const behind = chip.right + distance - view.right
    row.scrollLeft += Math.min(before, Math.max(0, behind))
  }

  override render({ units, chosen, onChoose, prefix = '', getId, nameId }: Props<Id, Item>) {
    return (
      <div ref={this.row} class="-mx-4 flex gap-2 overflow-x-auto px-4 py-2">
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
  }
}
