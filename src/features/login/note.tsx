import type { LucideIcon } from 'lucide-preact'
import type { ComponentChildren } from 'preact'

/** What a trader should know before he goes on. */
export const Note = ({ icon: Icon, children }: { icon: LucideIcon; children: ComponentChildren }) => (
  <div class="flex items-center gap-4 bg-berry-soft px-4 py-3">
    <span class="flex size-12 shrink-0 items-center justify-center rounded-full bg-white text-berry">
      <Icon size={24} strokeWidth={1.5} />
    </span>
    <div class="body1_16ptRegular min-w-0 flex-1 text-ink">{children}</div>
  </div>
)
