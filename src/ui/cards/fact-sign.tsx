import type { LucideIcon } from 'lucide-preact'

/** Stands before a fact of an order or a payment: its number, its amount, its date. */
export const FactSign = ({ icon: Icon }: { icon: LucideIcon }) => (
  <span class="flex size-12 items-center justify-center rounded-full bg-berry-soft text-berry">
    <Icon size={24} strokeWidth={1.5} />
  </span>
)
