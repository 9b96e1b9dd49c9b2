import { Component, createRef } from 'preact'
import './marquee.css'

interface Props {
  text: string
  /** Text style and colour. */
  class?: string
}

interface State {
  /** How far the line runs until it begins anew, in pixels; 0 where all of it is in sight. */
  way: number
}

const pixelsPerSecond = 30

/** One line that runs from right to left without end; a line that fits stands still. Where less motion is asked for, it breaks instead. */
export class Marquee extends Component<Props, State> {
  override state: State = { way: 0 }
  private readonly strip = createRef<HTMLDivElement>()
  private readonly line = createRef<HTMLSpanElement>()
  private readonly sizes = new ResizeObserver(() => this.measure())

  override componentDidMount() {
    this.sizes.observe(this.strip.current!)
    this.sizes.observe(this.line.current!)
  }

  override componentWillUnmount() {
    this.sizes.disconnect()
  }

  private measure() {
    const [room, length] = [this.strip.current?.clientWidth ?? 0, this.line.current?.offsetWidth ?? 0]
    this.setState({ way: length > room ? length + room / 4 : 0 })
  }

  override render({ text, class: look = 'caption12ptMedium text-ink' }: Props, { way }: State) {
    return (
      <div
        ref={this.strip}
        class={`@container min-w-0 overflow-hidden whitespace-nowrap motion-reduce:whitespace-normal ${look}`}
      >
        <div
          class={`flex w-max motion-reduce:w-auto ${way > 0 ? 'runs' : ''}`}
          style={{ '--way': `${way}px`, animationDuration: `${way / pixelsPerSecond}s` }}
        >
          <span ref={this.line}>{text}</span>
          {way > 0 && (
            <span class="ml-[25cqw]" aria-hidden="true">
              {text}
            </span>
          )}
        </div>
      </div>
    )
  }
}
