import { effect } from '@preact/signals'
import { Component, type ComponentChildren } from 'preact'
import { isOnline } from '../core/connection'
import { type AnyPage, PageContext, pageStack } from '../navigation/page-stack'

/**
 * The base of every screen: frame with tool-bar, body and bottom bar, the phone's back key, the connection, the first
 * work after the first frame. A screen says what it shows and changes what it needs to.
 */
export abstract class BaseState<Props = object, State = object> extends Component<Props, State> {
  static override contextType = PageContext
  /** The page on which this screen lies; `page.close(result)` closes it. */
  declare context: AnyPage | undefined

  /** False for a part that has hooks of its own but lies on another screen's page, such as a tab of the home screen. */
  protected readonly ownsPage: boolean = true
  /** Some screens want to hear only of changes, not of the state in which they began. */
  protected readonly skipsFirstConnectionReport: boolean = false
  protected isOnScreen = false
  private stopListening?: () => void

  abstract getBuildWidget(): ComponentChildren

  getToolBar(): ComponentChildren {
    return null
  }

  getBottomNavigationBar(): ComponentChildren {
    return null
  }

  getFloatingActionButton(): ComponentChildren {
    return null
  }

  /** A colour utility such as `bg-ground`. */
  getScreenColor() {
    return 'bg-white'
  }

  /** Once, after the first frame. */
  onScreenReady() {}
  onInternetConnected() {}
  onInternetDisConnected() {}
  /** The screen is in front again after one above it was closed. */
  onResumeWidget() {}

  /** True when the screen has dealt with the press of back itself. */
  onSystemBackPress() {
    return false
  }

  /** For the screen's own analytics event. */
  backPressedForTracking() {}

  onBackPressed() {
    this.context?.close()
  }

  readonly performBack = () => {
    this.backPressedForTracking()
    if (pageStack.pages.peek().length > 1) this.onBackPressed()
    else pageStack.leaveApp()
  }

  override componentDidMount() {
    this.isOnScreen = true
    if (this.ownsPage && this.context) {
      this.context.onBack = () => {
        if (!this.onSystemBackPress()) this.performBack()
      }
      this.context.onShownAgain = () => this.onResumeWidget()
    }
    let isFirst = true
    const stopWatching = effect(() => {
      const online = isOnline.value
      const isSkipped = isFirst && this.skipsFirstConnectionReport
      isFirst = false
      if (!isSkipped) queueMicrotask(() => this.reportConnection(online))
    })
    const firstWork = setTimeout(() => this.onScreenReady())
    this.stopListening = () => {
      stopWatching()
      clearTimeout(firstWork)
    }
  }

  override componentWillUnmount() {
    this.isOnScreen = false
    this.stopListening?.()
  }

  private reportConnection(online: boolean) {
    if (!this.isOnScreen) return
    if (online) this.onInternetConnected()
    else this.onInternetDisConnected()
  }

  override render() {
    return (
      <div class={`relative flex h-full flex-col ${this.getScreenColor()}`}>
        {this.getToolBar()}
        <main class="relative min-h-0 flex-1 overflow-x-hidden overflow-y-auto overscroll-contain">
          {this.getBuildWidget()}
        </main>
        {this.getFloatingActionButton()}
        {this.getBottomNavigationBar()}
      </div>
    )
  }
}
