import type { LucideIcon } from 'lucide-preact'
import type { ComponentChildren } from 'preact'

export const CallSign = ({ icon: Icon }: { icon: LucideIcon }) => (
  <span class="flex size-24 shrink-0 items-center justify-center rounded-full bg-green-soft text-green-dark">
    <Icon size={44} strokeWidth={1.5} />
  </span>
)

interface Props {
  picture: ComponentChildren
  /** The buttons. */
  children: ComponentChildren
  message: ComponentChildren
}

/** Who is called and why, and below it the ways to do so. */
export const CallSheetBody = ({ picture, message, children }: Props) => (
  <div class="flex flex-col items-center gap-4 px-4 pb-6 text-center text-balance text-ink">
    {picture}
    {message}
    <div class="mt-2 flex w-full flex-col items-center gap-3">{children}</div>
  </div>
)
