/*
 * Shows slides in a scrolling list with a row of progress bars beneath. The scroll position
 * decides which slide is current: a swipe and the automatic turn both just scroll, and `onScroll`
 * derives the index and tells the parent. There is no timer; the end of the current bar's
 * animation triggers the next turn, so pausing that animation also holds the slide.
 */
import { Component, createRef } from 'preact'
import type { IntroProgressModel } from '../../backend/records/localization-model'
import { UniversalMediaView } from '../../ui/pictures/universal-media-view'
import '../../ui/overlays/progress-bar.css'

interface Props {
  slides: readonly IntroProgressModel[]
  onPage: (index: number) => void
}

interface State {
  index: number
  isHeld: boolean
}

const secondsPerSlide = 4

const Slide = ({ title, image, mediaType }: IntroProgressModel) => (
  <li class="flex w-full shrink-0 snap-center snap-always flex-col items-center gap-6 px-4">
    <UniversalMediaView
      imagePath={image}
      mediaTypeEnum={mediaType}
      placeholder={<span />}
      errorView={<span />}
      class="pointer-events-none min-h-0 w-full flex-1"
    />
    <h2 class="h3_24ptBold line-clamp-2 min-h-[3em] tight:min-h-0 max-[350px]:text-xl/normal text-balance text-center text-ink">
      {title}
    </h2>
  </li>
)

/** Slides that turn by themselves. A finger on one holds it. */
export class IntroCarousel extends Component<Props, State> {
  override state: State = { index: 0, isHeld: false }
  private readonly pager = createRef<HTMLUListElement>()

  /**
   * Rounds to the nearest slide: at a width of 360, a position of 170 gives 0 and 200 gives 1.
   * Scroll events come in numbers during one swipe, so an unchanged index returns early and the
   * parent hears of each change once.
   */
  private readonly onScroll = () => {
    const { scrollLeft, clientWidth } = this.pager.current!
    const index = Math.round(scrollLeft / clientWidth)
    if (index === this.state.index) return
    this.setState({ index })
    this.props.onPage(index)
  }

  /**
   * Leaves the index to `onScroll`. On the last slide the target lies beyond the end, the browser
   * stops at the maximum, and the carousel stays where it is.
   */
  private readonly turn = () => {
    const pager = this.pager.current!
    pager.scrollTo({ left: (this.state.index + 1) * pager.clientWidth, behavior: 'smooth' })
  }

  /**
   * Pauses the bar instead of resetting it, so a slide held after 3 of its 4 seconds has 1 left on
   * release. A cancelled pointer releases too, as happens when the browser takes over the touch
   * for scrolling.
   */
  private readonly hold = () => this.setState({ isHeld: true })
  private readonly release = () => this.setState({ isHeld: false })

  /**
   * Bars before the current slide are full, those after it empty. Only the current one is
   * animated, so just one bar can call `turn`.
   */
  private progress(place: number) {
    const { index, isHeld } = this.state
    if (place > index) return null
    if (place < index) return <span class="block h-full bg-green" />
    const style = { animationDuration: `${secondsPerSlide}s`, animationPlayState: isHeld ? 'paused' : 'running' }
    return <span class="fills block h-full rounded-full bg-green" style={style} onAnimationEnd={this.turn} />
  }

  override render({ slides }: Props) {
    return (
      <div class="flex h-full flex-col gap-4 py-4">
        <ul
          ref={this.pager}
          // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys turn the slides once they have the focus.
          tabIndex={0}
          class="flex min-h-0 flex-1 snap-x snap-mandatory overflow-x-auto overflow-y-hidden [scrollbar-width:none]"
          onScroll={this.onScroll}
          onPointerDown={this.hold}
          onPointerUp={this.release}
          onPointerCancel={this.release}
        >
          {slides.map((slide) => (
            <Slide key={slide.id} {...slide} />
          ))}
        </ul>
        <div class="mx-auto flex max-w-full gap-2 overflow-x-auto px-4 [scrollbar-width:none]" aria-hidden="true">
          {slides.map(({ id }, place) => (
            <span key={id} class="h-1 w-14 shrink-0 overflow-hidden rounded-full bg-line">
              {this.progress(place)}
            </span>
          ))}
        </div>
      </div>
    )
  }
}
