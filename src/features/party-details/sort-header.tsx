/*
 * Draws the line above a history's list with its total and direction; a tap calls turnRound, which
 * flips the direction and reloads, and because both signals are read while drawing, the line
 * follows the change.
 */
import { ArrowDownWideNarrow, ArrowUpNarrowWide } from 'lucide-preact'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import type { PartyHistory } from './party-history'

interface Props<Row> {
  history: PartyHistory<Row>
  one: TextKey
  many: TextKey
}

/** How many there are, and in which order: a tap turns them round. */
export const SortHeader = <Row,>({ history, one, many }: Props<Row>) => {
  // The plural starts above 1, so 0 and 1 both take the text of one, and 2 takes that of many.
  const count = history.list.total.value
  const Icon = history.isDescending.value ? ArrowDownWideNarrow : ArrowUpNarrowWide
  return (
    <Pressable
      id={`sort_${many}`}
      onTap={history.turnRound}
      class="flex w-full items-center justify-between gap-4 px-4 py-2 text-ink"
    >
      <span class="caption12ptMedium rounded bg-white px-3 py-1.5">
        {count} {getString(count > 1 ? many : one).toLowerCase()}
      </span>
      <TextWithIcon
        title={getString('labelSortByDate')}
        icon={<Icon size={20} strokeWidth={1.5} class="shrink-0" />}
        iconSide="right"
        class="subTitle2_14ptMedium gap-2"
      />
    </Pressable>
  )
}
