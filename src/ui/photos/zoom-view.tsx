import { Component, type ComponentChildren, createRef, type RefObject } from 'preact'

interface Props {
  children: ComponentChildren
  /** How much wider and higher than the window the content is before it is enlarged. */
  spread?: { x: number; y: number }
  /** For an owner who must know which part is in sight. */
  view?: RefObject<HTMLDivElement | null>
  class?: string
}

interface Point {
  x: number
  y: number
}

const largest = 5
const afterDoubleTap = 2.5
const doubleTapTime = 300
const sameSpot = 30

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y)

/** A window on something that two fingers or a double tap enlarge. To move about in it is to scroll. */
export class ZoomView extends Component<Props> {
  private readonly window: RefObject<HTMLDivElement | null> = this.props.view ?? createRef()
  private readonly content = createRef<HTMLDivElement>()
  private scale = 1
  private pinch?: { start: Point; spread: number; scale: number; factor: number; middle: Point } | undefined
  private lastTap?: { at: Point; time: number } | undefined

  override componentDidMount() {
    const view = this.window.current!
    view.scrollTo((view.scrollWidth - view.clientWidth) / 2, (view.scrollHeight - view.clientHeight) / 2)
  }

  private size(scale: number) {
    const { x, y } = this.props.spread ?? { x: 1, y: 1 }
    return { width: `${scale * x * 100}%`, height: `${scale * y * 100}%` }
  }

  /** Enlarges so that what lay at one point of the window comes to lie at another. */
  private zoom(scale: number, from: Point, to = from) {
    const view = this.window.current!
    const x = (view.scrollLeft + from.x) / view.scrollWidth
    const y = (view.scrollTop + from.y) / view.scrollHeight
    this.scale = Math.min(largest, Math.max(1, scale))
    Object.assign(this.content.current!.style, this.size(this.scale))
    view.scrollTo(x * view.scrollWidth - to.x, y * view.scrollHeight - to.y)
  }

  private pointOf({ clientX, clientY }: { clientX: number; clientY: number }): Point {
    const { left, top } = this.window.current!.getBoundingClientRect()
    return { x: clientX - left, y: clientY - top }
  }

  private fingers({ touches: [first, second] }: TouchEvent) {
    if (!first || !second) return undefined
    const [a, b] = [this.pointOf(first), this.pointOf(second)]
    return { middle: { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 }, spread: Math.max(1, distance(a, b)) }
  }

  private readonly onTouchStart = (event: TouchEvent) => {
    const fingers = this.fingers(event)
    if (fingers) this.pinch = { ...fingers, start: fingers.middle, scale: this.scale, factor: 1 }
  }

  /** While the fingers move, the picture is only drawn larger: a cheap phone keeps up with that. */
  private readonly onTouchMove = (event: TouchEvent) => {
    const fingers = this.fingers(event)
    const { pinch } = this
    if (!fingers || !pinch) return
    if (event.cancelable) event.preventDefault()
    pinch.factor = Math.min(largest / pinch.scale, Math.max(0.8 / pinch.scale, fingers.spread / pinch.spread))
    pinch.middle = fingers.middle
    const { scrollLeft, scrollTop } = this.window.current!
    const { start, middle, factor } = pinch
    Object.assign(this.content.current!.style, {
      transformOrigin: `${scrollLeft + start.x}px ${scrollTop + start.y}px`,
      transform: `translate(${middle.x - start.x}px, ${middle.y - start.y}px) scale(${factor})`,
    })
  }

  private readonly onTouchEnd = () => {
    const { pinch } = this
    if (!pinch) return
    this.pinch = undefined
    this.lastTap = undefined
    this.content.current!.style.transform = ''
    this.zoom(pinch.scale * pinch.factor, pinch.start, pinch.middle)
  }

  private readonly onClick = (event: MouseEvent) => {
    const at = this.pointOf(event)
    const { lastTap } = this
    const isDouble = lastTap && event.timeStamp - lastTap.time < doubleTapTime && distance(lastTap.at, at) < sameSpot
    this.lastTap = isDouble ? undefined : { at, time: event.timeStamp }
    if (isDouble) this.zoom(this.scale > 1 ? 1 : afterDoubleTap, at)
  }

  override render({ children, class: look = '' }: Props) {
    return (
      <div
        ref={this.window}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys move about in it once it has the focus.
        tabIndex={0}
        class={`touch-pan-x touch-pan-y overflow-auto [scrollbar-width:none] ${look}`}
        onTouchStart={this.onTouchStart}
        onTouchMove={this.onTouchMove}
        onTouchEnd={this.onTouchEnd}
        onTouchCancel={this.onTouchEnd}
        onClick={this.onClick}
      >
        <div ref={this.content} style={this.size(this.scale)}>
          {children}
        </div>
      </div>
    )
  }
}
