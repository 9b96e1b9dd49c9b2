import { CircleX } from 'lucide-preact'
import { getString } from '../../texts/localization'

interface Props {
  onTap: () => void
  id?: string
  /** What it takes away, where a page has several such buttons. */
  of?: string
}

/** Empties a field. It answers at once and leaves the keyboard open. */
export const ClearButton = ({ onTap, id, of = '' }: Props) => (
  <button
    type="button"
    class="touch-target flex size-6 shrink-0 items-center justify-center rounded-full text-ink-soft"
    aria-label={`${getString('remove')} ${of}`.trim()}
    data-testid={id}
    onPointerDown={(event) => event.preventDefault()}
    onClick={onTap}
  >
    <CircleX size={20} strokeWidth={1.5} />
  </button>
)
