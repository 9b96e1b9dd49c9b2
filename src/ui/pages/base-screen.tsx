import { effect, signal } from '@preact/signals'
import { Component, type ComponentChildren, createRef } from 'preact'
import { backHolds } from '../../core/back-hold'
import { isOnline } from '../../core/connection'
import { crashLog } from '../../core/crash-records'
import { type AnyPage, PageContext, pageStack } from '../../navigation/page-stack'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { ProgressRing } from '../overlays/progress-bar'
import { tellNewHeading } from './page-heading'

/** When a signal changes, only the part of a screen that has read it is drawn anew. */
const Part = ({ draw }: { draw: () => ComponentChildren }) => <>{draw()}</>

/**
 * The base of every screen: frame with tool-bar, body and bottom bar, the phone's back key, the connection, the first
 * work after the first frame. A screen says what it shows and changes what it needs to.
 */
export abstract class BaseScreen<Props = object, State = object> extends Component<Props, State> {
  static override contextType = PageContext
  /** The page on which this screen lies; `page.close(result)` closes it. */
  declare context: AnyPage | undefined

  /** False for a part that has hooks of its own but lies on another screen's page, such as a tab of the home screen. */
  protected readonly ownsPage: boolean = true
  /** False for a part that is as high as its content: it scrolls with the page on which it lies. */
  protected readonly scrolls: boolean = true
  /** Some screens want to hear only of changes, not of the state in which they began. */
  protected readonly skipsFirstConnectionReport: boolean = false
  /** While true, a ring turns over the whole screen, and it takes no taps. */
  protected readonly isWaiting = signal(false)
  protected isOnScreen = false
  private readonly body = createRef<HTMLDivElement>()
  private readonly stops: (() => void)[] = []

  abstract getBody(): ComponentChildren

  getToolBar(): ComponentChildren {
    return null
  }

  getBottomBar(): ComponentChildren {
    return null
  }

  getFloatingActionButton(): ComponentChildren {
    return null
  }

  /** A colour utility such as `bg-ground`. */
  getScreenColor() {
    return 'bg-white'
  }

  /** What a screen reader calls a screen on which no heading is seen. */
  getPageName() {
    return ''
  }

  /** Once, after the first frame. */
  onScreenReady() {}
  onInternetConnected() {}
  onInternetDisConnected() {}
  /** The screen is in front again after a page above it was closed. */
  onResume() {}
  /** The trader has come back to the app from another one. Covered screens hear it too. */
  onForeground() {}

  /** True when the screen has dealt with the press of the phone's back key itself. */
  onSystemBackPress() {
    return false
  }

  /** For the screen's own analytics event. */
  backPressedForTracking() {}

  /** A screen that has it decides itself what back does, in the tool-bar and on the phone. */
  onBackPressedManual?(): void

  onBackPressed() {
    this.context?.close()
  }

  /** Goes back, also for the arrow of the tool-bar. Nothing happens while something is being sent. */
  readonly performBack = () => {
    if (backHolds.peek() > 0) return
    this.backPressedForTracking()
    if (this.onBackPressedManual) this.onBackPressedManual()
    else if (pageStack.pages.peek().length > 1) this.onBackPressed()
    else pageStack.leaveApp()
  }

  /** Takes the keyboard away before the next step. False where he has left this page meanwhile: then nothing follows. */
  protected async endTyping() {
    await hideSoftKeyboard()
    return this.context?.isInFront === true
  }

  /** Takes the ways to stop what the screen follows, and uses them when it goes. */
  protected untilGone(...stops: (() => void)[]) {
    this.stops.push(...stops)
  }

  protected scrollToTop() {
    this.body.current?.scrollTo(0, 0)
  }

  override componentDidMount() {
    this.isOnScreen = true
    if (this.ownsPage && this.context) {
      this.context.onBack = () => {
        if (!this.onSystemBackPress()) this.performBack()
      }
      this.context.onShownAgain = () => this.onResume()
      this.context.keepsBack =
        !!this.onBackPressedManual || this.onSystemBackPress !== BaseScreen.prototype.onSystemBackPress
    }
    crashLog(`screen name: ${this.constructor.name}`)
    let isFirst = true
    const stopWatching = effect(() => {
      const online = isOnline.value
      const isSkipped = isFirst && this.skipsFirstConnectionReport
      isFirst = false
      if (!isSkipped) queueMicrotask(() => this.reportConnection(online))
    })
    const firstWork = setTimeout(() => {
      const screen = this.body.current?.parentElement
      if (screen) this.untilGone(tellNewHeading(screen))
      this.onScreenReady()
    })
    document.addEventListener('visibilitychange', this.onVisibilityChange)
    this.untilGone(
      stopWatching,
      () => clearTimeout(firstWork),
      () => document.removeEventListener('visibilitychange', this.onVisibilityChange),
    )
  }

  override componentWillUnmount() {
    this.isOnScreen = false
    for (const stop of this.stops) stop()
  }

  private readonly onVisibilityChange = () => {
    if (document.visibilityState === 'visible') this.onForeground()
  }

  private reportConnection(online: boolean) {
    if (!this.isOnScreen) return
    if (online) this.onInternetConnected()
    else this.onInternetDisConnected()
  }

  override render() {
    // A page has one main part, however many screens lie on it.
    const Whole = this.ownsPage ? 'main' : 'div'
    const name = this.getPageName()
    return (
      <Whole class={`relative flex h-full flex-col ${this.getScreenColor()}`}>
        {name && <h1 class="sr-only">{name}</h1>}
        <Part draw={() => this.getToolBar()} />
        <div
          ref={this.body}
          class={this.scrolls ? 'relative min-h-0 flex-1 overflow-x-hidden overflow-y-auto overscroll-contain' : ''}
        >
          <Part draw={() => this.getBody()} />
        </div>
        <Part draw={() => this.getFloatingActionButton()} />
        <Part draw={() => this.getBottomBar()} />
        {this.isWaiting.value && (
          <div class="comes fades lasting absolute inset-0 z-20 flex items-center justify-center bg-black/26">
            <ProgressRing />
          </div>
        )}
      </Whole>
    )
  }
}
