import type { LucideIcon } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { TimelineView } from './timeline-view'

interface Props {
  icon: LucideIcon
  label: string
  text: ComponentChildren
  hasDottedLine?: boolean
}

/** A fact of an order, a payment or a trader with its sign: a number, an amount, a date. */
export const TimelineFact = ({ icon: Icon, label, ...fact }: Props) => (
  <TimelineView
    {...fact}
    type="NONE"
    icon={
      <span class="flex size-12 items-center justify-center rounded-full bg-berry-soft text-berry">
        <Icon size={24} strokeWidth={1.5} />
      </span>
    }
    header={label}
  />
)
