import { signal } from '@preact/signals'
import { Component, type ComponentChildren, createRef } from 'preact'
import './tooltip-tour.css'

/** Points at one field of a screen at a time. The screen decides which, and when it is over. */
export class TooltipTour {
  /** The name of the field that is pointed at. */
  readonly activeTarget = signal<string | undefined>(undefined)

  readonly startShowCase = (target: string) => {
    this.activeTarget.value = target
  }

  readonly dismiss = () => {
    this.activeTarget.value = undefined
  }
}

interface Props {
  tour: TooltipTour
  name: string
  /** The field. */
  children: ComponentChildren
  /** What is said beside it, with the button that goes on. */
  tooltip: ComponentChildren
  /** Always above the field; otherwise below, where there is room. */
  isAbove?: boolean
  /** How long the tooltip takes to bob once. */
  seconds?: number
}

interface State {
  /** Where the field is, while it is pointed at. */
  place?: DOMRect | undefined
}

const roomBelow = 120

/** A field at which a tour can point: all else is dimmed and takes no taps, and a tooltip bobs beside the field. */
export class Showcase extends Component<Props, State> {
  private readonly target = createRef<HTMLDivElement>()
  private readonly layer = createRef<HTMLDivElement>()

  override componentDidMount() {
    addEventListener('scroll', this.measure, { capture: true, passive: true })
    addEventListener('resize', this.measure)
    this.measure()
  }

  override componentDidUpdate(_: Props, before: State) {
    if (this.state.place && !before.place) this.layer.current?.focus({ preventScroll: true })
    // Below the window neither the field nor its button could be reached.
    if (this.isActive && !this.state.place) this.target.current?.scrollIntoView({ block: 'center' })
    this.measure()
  }

  override componentWillUnmount() {
    removeEventListener('scroll', this.measure, { capture: true })
    removeEventListener('resize', this.measure)
  }

  private get isActive() {
    return this.props.tour.activeTarget.value === this.props.name
  }

  private readonly measure = () => {
    const place = this.isActive ? this.target.current?.getBoundingClientRect() : undefined
    const { place: before } = this.state
    if (place?.top !== before?.top || place?.left !== before?.left || place?.height !== before?.height)
      this.setState({ place })
  }

  private spotlight({ top, bottom, left, width, height }: DOMRect) {
    const { name, tooltip, isAbove = innerHeight - bottom <= roomBelow, seconds = 2 } = this.props
    const side = isAbove ? { bottom: `${innerHeight - top + 13}px` } : { top: `${bottom + 15}px` }
    return (
      <div
        ref={this.layer}
        class="fixed inset-0 z-50 overflow-hidden outline-none"
        role="dialog"
        aria-modal="true"
        aria-labelledby={`tooltip-${name}`}
        tabIndex={-1}
      >
        <div
          class="absolute rounded-[3px] shadow-[0_0_0_100vmax] shadow-black/75"
          style={{ top: `${top}px`, left: `${left}px`, width: `${width}px`, height: `${height}px` }}
        />
        <div
          id={`tooltip-${name}`}
          class={`absolute inset-x-4 mx-auto flex max-w-112 justify-center ${isAbove ? 'bobs' : 'bobs bobs-down'}`}
          style={{ ...side, animationDuration: `${seconds}s` }}
        >
          {tooltip}
        </div>
      </div>
    )
  }

  override render({ children }: Props, { place }: State) {
    return (
      <>
        <div ref={this.target}>{children}</div>
        {this.isActive && place && this.spotlight(place)}
      </>
    )
  }
}
