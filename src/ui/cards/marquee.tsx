import { Component, createRef } from 'preact'

interface Props {
  text: string
  /** Text style and colour. */
  class?: string
}

const pixelsPerSecond = 30

/** One line that runs from right to left without end; a line that fits stands still. */
export class Marquee extends Component<Props, { isLong: boolean }> {
  override state = { isLong: false }
  private readonly strip = createRef<HTMLDivElement>()
  private readonly line = createRef<HTMLSpanElement>()
  private readonly sizes = new ResizeObserver(() => this.run())
  private running?: Animation | undefined

  override componentDidMount() {
    this.sizes.observe(this.strip.current!)
    this.sizes.observe(this.line.current!)
  }

  override componentWillUnmount() {
    this.sizes.disconnect()
    this.running?.cancel()
  }

  private run() {
    const [strip, line] = [this.strip.current, this.line.current]
    this.running?.cancel()
    if (!strip || !line) return
    const isLong = line.offsetWidth > strip.clientWidth
    this.setState({ isLong })
    if (!isLong) return
    const way = line.offsetWidth + strip.clientWidth / 4
    this.running = strip.firstElementChild?.animate(
      { transform: ['none', `translateX(${-way}px)`] },
      { duration: (way / pixelsPerSecond) * 1000, iterations: Number.POSITIVE_INFINITY },
    )
  }

  override render({ text, class: look = 'caption12ptMedium text-ink' }: Props) {
    return (
      <div ref={this.strip} class={`@container min-w-0 overflow-hidden whitespace-nowrap ${look}`}>
        <div class="flex w-max">
          <span ref={this.line}>{text}</span>
          {this.state.isLong && (
            <span class="ml-[25cqw]" aria-hidden="true">
              {text}
            </span>
          )}
        </div>
      </div>
    )
  }
}
