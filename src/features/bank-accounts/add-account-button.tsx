/*
 * Draws the button for a new account above the lower edge of a list, with its text folding away
 * while the list is scrolled. It hears of the scrolling through its parent element, so it has to
 * stand in the same parent as the list.
 */
import { Plus } from 'lucide-preact'
import { Component, createRef } from 'preact'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'

/** Floats over the list. Once that is scrolled only the plus is left, so that the accounts can be read. */
export class AddAccountButton extends Component<{ onTap: () => unknown }, { isAtTop: boolean }> {
  override state = { isAtTop: true }
  private readonly place = createRef<HTMLDivElement>()

  override componentDidMount() {
    // Scroll events don't bubble. Capturing them at the parent is what lets them be heard from a
    // list deeper inside it.
    this.place.current?.parentElement?.addEventListener('scroll', this.onScroll, { capture: true, passive: true })
  }

  private readonly onScroll = ({ target }: Event) => {
    // Some browsers report a negative position when a list is pulled beyond its top, which still
    // counts as the top.
    const isAtTop = (target as Element).scrollTop <= 0
    // Scrolling fires many events, but only a change between the two forms draws the button again.
    if (isAtTop !== this.state.isAtTop) this.setState({ isAtTop })
  }

  override render({ onTap }: { onTap: () => unknown }, { isAtTop }: { isAtTop: boolean }) {
    // Serves as the label too, so the button keeps its name when the text is folded away.
    const title = getString('addBankAccount').toUpperCase()
    return (
      <div ref={this.place} class="relative h-0">
        <Pressable
          id="btnAddNewAccount"
          label={title}
          onTap={onTap}
          class="absolute! right-4 bottom-4 flex h-14 items-center rounded-full bg-primary px-4 text-white shadow-md shadow-shadow"
        >
          <Plus size={24} class="shrink-0" />
          <span
            class={`buttonSmall14ptMedium tight:text-[min(0.875rem,5cqw)] overflow-hidden whitespace-nowrap transition-all duration-300 ${isAtTop ? 'max-w-72 pl-2' : 'max-w-0 opacity-0'}`}
          >
            {title}
          </span>
        </Pressable>
      </div>
    )
  }
}
