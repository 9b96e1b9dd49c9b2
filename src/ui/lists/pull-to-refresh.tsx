import { Component, type ComponentChildren, createRef } from 'preact'
import { ProgressRing } from '../overlays/progress-bar'
import { findScroller } from './scroller'

interface Props {
  onRefresh: () => Promise<unknown>
  children: ComponentChildren
}

/** So far the ring comes down before letting go asks anew, and no further. */
const enough = 64
const furthest = 88

/** A page that is pulled down at its beginning brings itself up to date. */
export class PullToRefresh extends Component<Props> {
  private readonly place = createRef<HTMLDivElement>()
  private readonly sign = createRef<HTMLDivElement>()
  private start?: { x: number; y: number } | undefined
  private pulled = 0
  private isBusy = false

  private readonly onStart = ({ touches: [touch, other] }: TouchEvent) => {
    const isAtBeginning = (findScroller(this.place.current)?.scrollTop ?? 0) <= 0
    this.start = touch && !other && isAtBeginning && !this.isBusy ? { x: touch.clientX, y: touch.clientY } : undefined
  }

  private readonly onMove = ({ touches: [touch] }: TouchEvent) => {
    if (!touch || !this.start) return
    const down = touch.clientY - this.start.y
    // Photos are swiped sideways.
    if (this.pulled === 0 && Math.abs(touch.clientX - this.start.x) > down) this.start = undefined
    else this.moveTo(Math.min(Math.max(down / 2, 0), furthest))
  }

  private readonly onEnd = async () => {
    if (!this.start) return
    this.start = undefined
    if (this.pulled >= enough) {
      this.isBusy = true
      this.moveTo(enough)
      await this.props.onRefresh().catch(() => undefined)
      this.isBusy = false
    }
    this.moveTo(0)
  }

  private moveTo(pulled: number) {
    this.pulled = pulled
    if (this.sign.current) this.sign.current.style.transform = `translateY(${pulled}px)`
  }

  override render({ children }: Props) {
    return (
      <div
        ref={this.place}
        class="relative min-h-full"
        onTouchStart={this.onStart}
        onTouchMove={this.onMove}
        onTouchEnd={this.onEnd}
        onTouchCancel={this.onEnd}
      >
        <div
          ref={this.sign}
          class="pointer-events-none absolute -top-12 right-0 left-0 z-20 mx-auto flex size-10 items-center justify-center rounded-full bg-white shadow-md shadow-shadow transition-transform"
          aria-hidden="true"
        >
          <ProgressRing class="size-6 border-3 text-green" />
        </div>
        {children}
      </div>
    )
  }
}
