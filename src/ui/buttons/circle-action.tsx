import { CircleAlert } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { Pressable } from './pressable'

interface Props {
  icon: ComponentChildren
  title: string
  onTap: () => unknown
  /** The icon's colour and the ground on which it stands. */
  class?: string
  /** Something must be filled in first: the circle is only outlined, and carries a warning. */
  isIncomplete?: boolean
  id?: string
}

/** A round button with its name below it, of which several stand side by side. */
export const CircleAction = ({
  icon,
  title,
  onTap,
  class: look = 'bg-green-soft text-green-dark',
  isIncomplete,
  id,
}: Props) => (
  <Pressable id={id} onTap={onTap} class="flex min-w-0 flex-1 flex-col items-center gap-2 rounded px-1 py-2">
    <span
      class={`relative flex size-12 items-center justify-center rounded-full ${
        isIncomplete ? 'border border-ink-soft border-dotted text-ink-soft' : look
      }`}
    >
      {icon}
      {isIncomplete && (
        <CircleAlert size={18} class="absolute -top-0.5 -right-0.5 fill-red text-white" strokeWidth={2} />
      )}
    </span>
    <span class="body2_14ptRegular tight:text-[min(0.875rem,5cqw)] line-clamp-2 max-w-full text-center text-ink">
      {title}
    </span>
  </Pressable>
)
