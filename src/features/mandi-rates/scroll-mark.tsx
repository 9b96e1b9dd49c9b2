import { Component, createRef } from 'preact'
import { findScroller } from '../../ui/lists/scroller'

interface Props {
  /** Whether the place has been scrolled out of sight. */
  onPass: (isPassed: boolean) => void
}

/** A place at the head of a page. Once it has gone by, the tool bar says what was written there. */
export class ScrollMark extends Component<Props> {
  private readonly mark = createRef<HTMLSpanElement>()
  private observer?: IntersectionObserver

  override componentDidMount() {
    const root = findScroller(this.mark.current)
    this.observer = new IntersectionObserver((sights) => this.props.onPass(!sights.at(-1)!.isIntersecting), { root })
    this.observer.observe(this.mark.current!)
  }

  override componentWillUnmount() {
    this.observer?.disconnect()
  }

  override render() {
    return <span ref={this.mark} class="pointer-events-none absolute top-25 left-0 size-px" />
  }
}
