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
  /** How long the tooltip takes to bob once. */
  seconds?: number
}

interface State {
  /** Where the field is, while it is pointed at. */
  place?: DOMRect | undefined
  tooltipHeight: number
}

/** How far a tooltip stays away from its field. */
const gap = 15
/** By how much of its height it bobs. */
const bob = 0.1

/** A tooltip stands below its field or above it, where all of it fits; else over it, and scrolls. */
function getSide({ top, bottom }: DOMRect, tooltipHeight: number) {
  const needed = gap + tooltipHeight * (1 + bob)
  if (innerHeight - bottom >= needed) return { class: 'bobs bobs-down', style: { top: `${bottom + gap}px` } }
  if (top >= needed) return { class: 'bobs', style: { bottom: `${innerHeight - top + gap}px` } }
  return { class: 'bottom-2 max-h-[calc(100%-16px)] overflow-y-auto', style: {} }
}

/** A field at which a tour can point: all else is dimmed and takes no taps, and a tooltip bobs beside the field. */
export class Showcase extends Component<Props, State> {
  override state: State = { tooltipHeight: 0 }
  private readonly target = createRef<HTMLDivElement>()
  private readonly layer = createRef<HTMLDivElement>()
  private readonly tooltip = createRef<HTMLDivElement>()

  override componentDidMount() {
    addEventListener('scroll', this.measure, { capture: true, passive: true })
    addEventListener('resize', this.measure)
    this.measure()
  }

  override componentDidUpdate(_: Props, before: State) {
    const { place } = this.state
    if (place && !before.place) this.layer.current?.focus({ preventScroll: true })
    if (!place && before.place && document.activeElement === document.body) this.focusField()
    // Below the window neither the field nor its button could be reached.
    if (this.isActive && !this.state.place) this.target.current?.scrollIntoView({ block: 'center' })
    this.measure()
  }

  /** By keyboard he goes on where the tour has pointed at. */
  private focusField() {
    const field = this.target.current!
    field.tabIndex = -1
    field.focus({ preventScroll: true })
  }

  /** What lies behind the tour can't be reached by keyboard either. */
  private readonly keepFocus = (event: KeyboardEvent) => {
    if (event.key !== 'Tab') return
    event.preventDefault()
    this.tooltip.current?.querySelector('button')?.focus()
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
    const tooltipHeight = this.tooltip.current?.scrollHeight ?? 0
    const { place: before } = this.state
    if (
      place?.top !== before?.top ||
      place?.left !== before?.left ||
      place?.height !== before?.height ||
      tooltipHeight !== this.state.tooltipHeight
    )
      this.setState({ place, tooltipHeight })
  }

  private spotlight(place: DOMRect) {
    const { name, tooltip, seconds = 2 } = this.props
    const { top, left, width, height } = place
    const side = getSide(place, this.state.tooltipHeight)
    return (
      <div
        ref={this.layer}
        class="fixed inset-0 z-50 overflow-hidden outline-none"
        role="dialog"
        aria-modal="true"
        aria-labelledby={`tooltip-${name}`}
        tabIndex={-1}
        onKeyDown={this.keepFocus}
      >
        <div
          class="absolute rounded-[3px] shadow-[0_0_0_100vmax] shadow-black/75"
          style={{ top: `${top}px`, left: `${left}px`, width: `${width}px`, height: `${height}px` }}
        />
        <div
          ref={this.tooltip}
          id={`tooltip-${name}`}
          class={`absolute inset-x-4 mx-auto flex max-w-112 justify-center ${side.class}`}
          style={{ ...side.style, animationDuration: `${seconds}s` }}
        >
          {tooltip}
        </div>
      </div>
    )
  }

  override render({ children }: Props, { place }: State) {
    return (
      <>
        <div ref={this.target} class="outline-none">
          {children}
        </div>
        {this.isActive && place && this.spotlight(place)}
      </>
    )
  }
}
