/*
 * A tap opens a small bubble with the given text, and a timer closes it again. The open state and
 * the timer belong together: a new tap replaces the timer, and unmounting cancels it.
 */
import { Info } from 'lucide-preact'
import { Component } from 'preact'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { TextWithIcon } from '../../ui/cards/text-with-icon'

const shownFor = 10_000

/** A link that says more about what stands beside it, for as long as it takes to read. */
export class MoreInfo extends Component<{ id: string; text: string }, { isOpen: boolean }> {
  override state = { isOpen: false }
  private end?: ReturnType<typeof setTimeout>

  override componentWillUnmount() {
    clearTimeout(this.end)
  }

  /**
   * The old timer has to go first. After taps at 0 and 6 seconds the bubble closes at 16;
   * otherwise the first timer would close it at 10.
   */
  private readonly open = () => {
    clearTimeout(this.end)
    this.setState({ isOpen: true })
    this.end = setTimeout(() => this.setState({ isOpen: false }), shownFor)
  }

  /**
   * The outer status element stays in the page while only its content comes and goes, because
   * screen readers announce changes inside a live region that is already there.
   */
  override render({ id, text }: { id: string; text: string }, { isOpen }: { isOpen: boolean }) {
    return (
      <span class="relative shrink-0">
        <Pressable id={id} onTap={this.open} class="flex text-berry-dark">
          <TextWithIcon
            title={getString('textMoreInfo')}
            icon={<Info size={16} strokeWidth={1.5} />}
            iconSide="right"
            class="body2_14ptMedium gap-2"
          />
        </Pressable>
        <span role="status">
          {isOpen && (
            <span class="caption12ptRegular absolute top-full right-0 z-10 mt-2 w-44 rounded bg-navy px-3 py-2 text-white shadow-md shadow-shadow">
              <span class="absolute -top-1 right-6 size-3 rotate-45 bg-navy" />
              {text}
            </span>
          )}
        </span>
      </span>
    )
  }
}
