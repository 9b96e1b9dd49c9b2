import { type Signal, signal } from '@preact/signals'
import { Component, type ComponentChildren, createRef } from 'preact'
import { type AnyPage, PageContext } from '../../navigation/page-stack'

interface Props {
  children: ComponentChildren
  /** Without an action the surface answers to the finger and runs nothing. */
  onTap?: (() => unknown) | undefined
  isEnabled?: boolean | undefined
  /**
   * It creates, pays or cancels something: on a page that has just come, or come back, it waits until the trader can
   * have read it.
   */
  isBinding?: boolean | undefined
  /** What it says. Once that has changed on one that binds him, a tap on the old words is none on the new ones. */
  words?: string | undefined
  /** For one of several that can be chosen: whether it is. */
  isSelected?: boolean | undefined
  /** For one that switches something at once: whether it is on. */
  isOn?: boolean | undefined
  /** For one that shows and hides something below it: whether that is there. */
  isExpanded?: boolean | undefined
  /** The handle by which a test finds it. */
  id?: string | undefined
  /** What a screen reader says where the content holds no text. */
  label?: string | undefined
  class?: string | undefined
}

const untilAction = 100
const untilNextTap = 1500
/** Nobody sees earlier that something has changed. */
const untilSeen = 400
/** The next tap of an impatient thumb has come by then; whoever knows the way taps a moment later. */
const untilRead = 700

let lastTouch = Number.NEGATIVE_INFINITY
/** When a page was last taken for read. A busy phone hears only afterwards of a tap that came before. */
let lastRead = Number.NEGATIVE_INFINITY
const noteTouch = () => {
  lastTouch = performance.now()
}
addEventListener('pointerdown', noteTouch, { capture: true, passive: true })

interface Reading {
  /** Counts from its last return. */
  returns: number
  state: Signal<boolean>
}

const readPages = new WeakMap<AnyPage, Reading>()

/**
 * Whether a page has stood for a while since its first picture with something binding, or since what covered it was
 * closed. Until then a tap was meant for the page before.
 */
function isRead(page: AnyPage): boolean {
  const returns = page.returns.value
  const known = readPages.get(page)
  if (known?.returns === returns) return known.state.value
  const state = signal(false)
  readPages.set(page, { returns, state })
  requestAnimationFrame(() => {
    const latest = performance.now() + untilNextTap
    // Whoever taps again at once reads nothing; whoever goes on tapping means what stands there.
    const open = () => {
      const left = Math.min(lastTouch + untilRead, latest) - performance.now()
      if (left > 0) return void setTimeout(open, left)
      lastRead = performance.now()
      state.value = true
    }
    setTimeout(open, untilRead)
  })
  return state.value
}

/**
 * The surface behind everything that is tapped: it looks pressed at once, acts a moment later, and takes no further
 * tap for one and a half seconds, however often it is drawn anew meanwhile. What he has switched he can switch back at
 * once.
 */
export class Pressable extends Component<Props> {
  private readonly surface = createRef<HTMLButtonElement>()
  private isOpen = true
  private opensAt = 0
  private action?: ReturnType<typeof setTimeout>
  private opening?: ReturnType<typeof setTimeout>

  override componentDidUpdate({ isSelected, isOn, isExpanded, words }: Props) {
    const now = this.props
    if (isSelected !== now.isSelected || isOn !== now.isOn || isExpanded !== now.isExpanded) this.isOpen = true
    if (!now.isBinding || words === now.words) return
    clearTimeout(this.action)
    // An impatient thumb taps twice: the second tap was meant for the old words, too.
    this.closeFor(Math.max(untilSeen, this.opensAt - performance.now()))
  }

  private closeFor(milliseconds: number) {
    this.isOpen = false
    this.opensAt = performance.now() + milliseconds
    clearTimeout(this.opening)
    this.opening = setTimeout(() => {
      this.isOpen = true
    }, milliseconds)
  }

  override componentWillUnmount() {
    clearTimeout(this.action)
  }

  private readonly tap = (event: MouseEvent) => {
    event.stopPropagation()
    const { isEnabled, isBinding } = this.props
    if (!this.isOpen || isEnabled === false || (isBinding && event.timeStamp < lastRead)) return
    this.closeFor(untilNextTap)
    // A busy phone hears of the tap late: the moment counts from the finger.
    const late = performance.now() - event.timeStamp
    this.action = setTimeout(this.act, untilAction - late)
  }

  /** By now the page may have been closed or covered: then the tap has come too late. */
  private readonly act = () => {
    if (!this.surface.current?.closest('[inert], [data-front=false]')) this.props.onTap?.()
  }

  private surfaceWhen(isEnabled: boolean) {
    const { children, isSelected, isOn, isExpanded, id, label, class: look = '' } = this.props
    return (
      <button
        ref={this.surface}
        type="button"
        class={`touch-target ${look}`}
        disabled={!isEnabled}
        aria-label={label}
        {...(isOn !== undefined && { role: 'switch', 'aria-checked': isOn })}
        aria-pressed={isSelected}
        aria-expanded={isExpanded}
        data-testid={id}
        onClick={this.tap}
      >
        {children}
      </button>
    )
  }

  override render({ isEnabled = true, isBinding }: Props) {
    if (!isBinding) return this.surfaceWhen(isEnabled)
    return (
      <PageContext.Consumer>{(page) => this.surfaceWhen((!page || isRead(page)) && isEnabled)}</PageContext.Consumer>
    )
  }
}
