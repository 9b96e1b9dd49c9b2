import { CircleX } from 'lucide-preact'
import { getString } from '../../texts/localization'

/** Empties a field. It answers at once and leaves the keyboard open. */
export const ClearButton = ({ onTap, id }: { onTap: () => void; id?: string }) => (
  <button
    type="button"
    class="touch-target flex size-6 shrink-0 items-center justify-center rounded-full text-ink-soft"
    aria-label={getString('remove')}
    data-testid={id}
    onPointerDown={(event) => event.preventDefault()}
    onClick={onTap}
  >
    <CircleX size={20} strokeWidth={1.5} />
  </button>
)
