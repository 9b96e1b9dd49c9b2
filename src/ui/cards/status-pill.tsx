/*
 * Draws a status as a small coloured pill, in which `kind` alone picks the icon and the gradient,
 * and the caller supplies the text already translated.
 */
import { CircleAlert, CircleCheck, Clock } from 'lucide-preact'
import { capitalize } from '../../core/text-checks'

export type StatusKind = 'good' | 'waiting' | 'bad'

/**
 * Needs an entry for each `StatusKind`. The class names are written out whole because Tailwind
 * finds them by reading the source.
 */
const looks = {
  good: { Icon: CircleCheck, colors: 'from-green to-green-dark' },
  waiting: { Icon: Clock, colors: 'from-amber to-amber-dark' },
  bad: { Icon: CircleAlert, colors: 'from-red to-red-dark' },
}

/** How an order or a payment stands, in a word. */
export const StatusPill = ({ kind, text }: { kind: StatusKind; text: string }) => {
  const { Icon, colors } = looks[kind]
  return (
    <span
      class={`caption12ptBold flex items-center gap-1 rounded-full bg-linear-to-r py-1 pr-2.5 pl-1.5 text-white shadow-sm shadow-shadow ${colors}`}
    >
      <Icon size={14} class="shrink-0" />
      {capitalize(text)}
    </span>
  )
}
