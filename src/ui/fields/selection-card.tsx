import { Pressable } from '../buttons/pressable'
import { RadioMark } from './check-box'

interface Props {
  title: string
  isSelected: boolean
  onTap: () => unknown
  id?: string
}

/** One of a few answers that lie side by side or below one another, such as "By Bank" and "By Cash". */
export const SelectionCard = ({ title, isSelected, onTap, id }: Props) => (
  <Pressable
    id={id}
    onTap={onTap}
    isSelected={isSelected}
    class={`flex w-full items-center gap-2 rounded-lg px-3 py-4 text-left ${
      isSelected
        ? 'subTitle1_16ptMedium text-green-dark ring-2 ring-green ring-inset'
        : 'subTitle1_16ptRegular text-ink-soft ring-1 ring-ink-soft ring-inset'
    }`}
  >
    <RadioMark isSelected={isSelected} />
    <span class="min-w-0 flex-1">{title}</span>
  </Pressable>
)
