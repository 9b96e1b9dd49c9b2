import { Check } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { Pressable } from './pressable'

interface Props {
  isSelected: boolean
  onTap: () => unknown
  id?: string
  children: ComponentChildren
}

/** One of several small answers, such as a unit or a weight. */
export const ChoiceChip = ({ isSelected, onTap, id, children }: Props) => (
  <Pressable
    id={id}
    isSelected={isSelected}
    onTap={onTap}
    class={`flex shrink-0 items-center gap-1 rounded-full border px-3 py-1.5 ${
      isSelected
        ? 'subTitle2_14ptBold border-berry bg-berry text-white'
        : 'subTitle2_14ptMedium border-line-strong bg-white text-ink'
    }`}
  >
    {isSelected && <Check size={16} strokeWidth={2.5} class="shrink-0" />}
    {children}
  </Pressable>
)
