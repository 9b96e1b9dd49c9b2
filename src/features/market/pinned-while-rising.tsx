import { Component, type ComponentChildren, createRef } from 'preact'

interface Props {
  children: ComponentChildren
  /** Hears of every movement of the page. */
  onScroll?: () => void
}

/** So far down its own place is out of sight. */
const outOfSight = 150

/** A finger that trembles doesn't turn round. */
const trembling = 4

/** Comes back below the search bar as soon as the trader scrolls up, and leaves when he reads on. */
export class PinnedWhileRising extends Component<Props, { isShown: boolean }> {
  override state = { isShown: false }
  private readonly place = createRef<HTMLDivElement>()
  private lastTop = 0

  override componentDidMount() {
    window.addEventListener('scroll', this.onScroll, { capture: true, passive: true })
  }

  override componentWillUnmount() {
    window.removeEventListener('scroll', this.onScroll, { capture: true })
  }

  private readonly onScroll = ({ target }: Event) => {
    if (!(target instanceof Element) || !target.contains(this.place.current)) return
    this.props.onScroll?.()
    const { scrollTop } = target
    if (Math.abs(scrollTop - this.lastTop) < trembling) return
    const isShown = scrollTop < this.lastTop && scrollTop > outOfSight
    this.lastTop = scrollTop
    if (isShown !== this.state.isShown) this.setState({ isShown })
  }

  override render({ children }: Props, { isShown }: { isShown: boolean }) {
    return (
      <div ref={this.place} class="sticky top-[calc(56px+env(safe-area-inset-top))] z-5 h-0">
        {isShown && <div class="comes fades shadow-md shadow-shadow">{children}</div>}
      </div>
    )
  }
}
