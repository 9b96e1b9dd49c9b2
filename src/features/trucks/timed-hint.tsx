/*
 * Shows a small hint that removes itself after a set time or at the first click anywhere in the
 * window, whichever comes first. Mounting starts both the timer and the listener, and unmounting
 * ends both.
 */
import { Info } from 'lucide-preact'
import { Component } from 'preact'
import { AppPreferences } from '../../core/app-preferences'

interface Props {
  text: string
  id: string
  /** Where it hangs below the button at which it points. */
  class?: string
}

/** Points at the button above it for a few seconds, or until something is tapped. */
export class TimedHint extends Component<Props, { isOver: boolean }> {
  override state = { isOver: false }
  private timer?: ReturnType<typeof setTimeout>

  override componentDidMount() {
    // The preference is in seconds and setTimeout takes milliseconds, so 5 becomes 5000.
    this.timer = setTimeout(this.end, AppPreferences.helpToolTipTime * 1000)
    // Capturing lets the hint see a click even if the element below stops it from bubbling.
    addEventListener('click', this.end, { capture: true })
  }

  override componentWillUnmount() {
    clearTimeout(this.timer)
    removeEventListener('click', this.end, { capture: true })
  }

  /**
   * One function per instance, as removeEventListener needs the very same one.
   */
  private readonly end = () => this.setState({ isOver: true })

  override render({ text, id, class: look = '' }: Props, { isOver }: { isOver: boolean }) {
    if (isOver) return null
    return (
      <span
        role="status"
        data-testid={id}
        class={`body2_14ptRegular absolute top-full right-0 z-10 flex w-65 items-start gap-2 rounded bg-navy p-3 text-left whitespace-pre-line text-white shadow-lg shadow-shadow ${look}`}
      >
        <span class="absolute -top-1.5 right-5 size-3 rotate-45 bg-navy" />
        <Info size={16} class="mt-0.5 shrink-0" />
        {text}
      </span>
    )
  }
}
