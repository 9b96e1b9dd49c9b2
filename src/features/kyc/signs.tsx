import { Check, type LucideIcon, X } from 'lucide-preact'

/** While a step is pending, a ring turns on its sign. */
const signs: Record<'done' | 'pending' | 'failed', [look: string, Icon?: LucideIcon]> = {
  done: ['bg-green', Check],
  pending: ['bg-ink-faint'],
  failed: ['bg-red', X],
}

/** How a step of the KYC has fared. */
export const StepSign = ({ kind }: { kind: keyof typeof signs }) => {
  const [look, Icon] = signs[kind]
  return (
    <span class={`flex size-10 items-center justify-center rounded-full text-white ${look}`}>
      {Icon && <Icon size={24} strokeWidth={2} />}
    </span>
  )
}

/** Stands large in the middle of a page. */
export const DoneSign = () => (
  <span class="flex size-32 items-center justify-center rounded-full bg-ground">
    <StepSign kind="done" />
  </span>
)
