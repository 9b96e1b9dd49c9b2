/*
 * Moves a natively scrolled list of pages on by a timer. The list's own scroll position leads: the
 * timer scrolls, the scroll handler works out the index from where the list stands, and that index
 * colours the dots and tells the timer which page comes next. So a swipe by hand and a turn by the
 * timer end in the same state.
 */
import { Component, type ComponentChild, createRef, type TargetedEvent } from 'preact'

interface Props {
  pages: readonly ComponentChild[]
  secondsPerPage: number
}

/** Pages side by side that turn by themselves, unless a finger holds them. Dots tell which one is in front. */
export class Carousel extends Component<Props, { index: number }> {
  override state = { index: 0 }
  private readonly pager = createRef<HTMLUListElement>()
  private turning?: ReturnType<typeof setInterval>

  override componentDidMount() {
    this.release()
  }

  override componentWillUnmount() {
    this.hold()
  }

  /**
   * Clearing an undefined or already cleared timer does nothing, so this may run at any moment.
   */
  private readonly hold = () => clearInterval(this.turning)

  private readonly release = () => {
    // Without this, a second release in a row would leave behind a timer that nothing can stop.
    this.hold()
    if (this.props.pages.length > 1) this.turning = setInterval(this.turn, this.props.secondsPerPage * 1000)
  }

  private readonly turn = () => {
    // Wraps round: with three pages, index 2 gives 3 % 3 = 0, the first page.
    const next = (this.state.index + 1) % this.props.pages.length
    const pager = this.pager.current!
    pager.scrollTo({ left: next * pager.clientWidth })
  }

  /** The last one may come when the carousel has gone. */
  private readonly onScroll = ({ currentTarget }: TargetedEvent<HTMLUListElement>) => {
    const { scrollLeft, clientWidth } = currentTarget
    // A covered page has no width.
    const index = clientWidth ? Math.round(scrollLeft / clientWidth) : this.state.index
    // One turn fires many scroll events, but just a changed index renders anew. At a width of 300,
    // 140 rounds to page 0 and 160 to page 1.
    if (index !== this.state.index) this.setState({ index })
  }

  override render({ pages }: Props) {
    return (
      <div>
        <ul
          ref={this.pager}
          class="flex snap-x snap-mandatory overflow-x-auto overflow-y-hidden scroll-smooth motion-reduce:scroll-auto [scrollbar-width:none]"
          onScroll={this.onScroll}
          onPointerDown={this.hold}
          onPointerUp={this.release}
          onPointerCancel={this.release}
        >
          {pages.map((page, place) => (
            <li key={place} class="w-full shrink-0 snap-center snap-always">
              {page}
            </li>
          ))}
        </ul>
        {pages.length > 1 && (
          <div class="flex justify-center gap-3 pb-4" aria-hidden="true">
            {pages.map((_, place) => (
              <span
                key={place}
                class={`size-2 rounded-full ${place === this.state.index ? 'bg-berry' : 'bg-berry-soft'}`}
              />
            ))}
          </div>
        )}
      </div>
    )
  }
}
