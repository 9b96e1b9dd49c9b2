import { signal } from '@preact/signals'
import { createContext, type VNode } from 'preact'
import { backHolds } from '../core/back-hold'

export interface PageOptions {
  /** The name by which "close down to" finds the page. */
  name?: string
  /** Sheets and dialogs leave the page below them in sight. */
  kind?: 'page' | 'sheet' | 'dialog'
  /** A page through which the one below is seen. */
  isSeeThrough?: boolean
  /** False where a tap beside a sheet or dialog must not close it. */
  closesOnTapOutside?: boolean
}

let lastId = 0

/** One open page, sheet or dialog. Whoever opened it awaits `closed`: its result, or nothing after back. */
export class Page<Result = unknown> {
  readonly id = ++lastId
  readonly closed: Promise<Result | undefined>
  private settle!: (result?: Result) => void

  /** What a press of back does. The screen on the page may set its own. */
  onBack: () => void = () => this.close()
  /** The page above has been closed, and this one is in front again. */
  onShownAgain?: () => void

  constructor(
    private readonly stack: PageStack,
    readonly view: VNode,
    readonly options: PageOptions = {},
  ) {
    this.closed = new Promise((resolve) => {
      this.settle = resolve
    })
  }

  get isOpen() {
    return this.stack.pages.peek().includes(this)
  }

  /** Closes this very page, whatever lies above it. */
  readonly close = (result?: Result) => {
    if (this.stack.remove(this)) this.settle(result)
  }
}

// biome-ignore lint/suspicious/noExplicitAny: pages of all results lie on one stack.
export type AnyPage = Page<any>

const isFullPage = (page: AnyPage) => (page.options.kind ?? 'page') === 'page'

/**
 * The app owns its pages; the browser only tells it of the phone's back key. One spare entry at the end of the
 * browser's history catches each press. The browser skips entries made without a touch, so the spare one is made
 * after a touch, once, and only stepped on again later.
 */
export class PageStack {
  readonly pages = signal<readonly AnyPage[]>([])
  /** True while back belongs to the app although one page is left, as on a home screen that asks before it goes. */
  keepsBack = false
  private spareAhead = false

  constructor() {
    if (typeof window === 'undefined') return
    addEventListener('popstate', this.onPopState)
    addEventListener('pointerup', () => setTimeout(this.catchBack), true)
    addEventListener('keyup', this.catchBack, true)
  }

  get top(): AnyPage | undefined {
    return this.pages.peek().at(-1)
  }

  open<Result>(view: VNode, options?: PageOptions): Page<Result> {
    const page = new Page<Result>(this, view, options)
    this.pages.value = [...this.pages.peek(), page]
    this.catchBack()
    return page
  }

  /** Puts a page in place of the topmost full page and of what lies on it. */
  replaceTop<Result>(view: VNode, options?: PageOptions): Page<Result> {
    const replaced = this.pages.peek().slice(this.pages.peek().findLastIndex(isFullPage))
    const page = this.open<Result>(view, options)
    for (const old of replaced.reverse()) old.close()
    return page
  }

  /** Leaves this page as the only one. */
  openAlone<Result>(view: VNode, options?: PageOptions): Page<Result> {
    const replaced = [...this.pages.peek()]
    const page = this.open<Result>(view, options)
    for (const old of replaced.reverse()) old.close()
    return page
  }

  /** Closes every page above the last one of this name; nothing when there is none. */
  closeDownTo(name: string) {
    const pages = this.pages.peek()
    const below = pages.findLastIndex((page) => page.options.name === name)
    if (below >= 0) for (const page of pages.slice(below + 1).reverse()) page.close()
  }

  /** Leaves the app, as back on its last page does. */
  leaveApp() {
    history.go(history.state?.spare ? -2 : -1)
  }

  remove(page: AnyPage): boolean {
    const pages = this.pages.peek()
    const left = pages.filter((other) => other !== page)
    if (left.length === pages.length) return false
    const frontBefore = pages.findLast(isFullPage)
    this.pages.value = left
    const front = left.findLast(isFullPage)
    if (front !== frontBefore) front?.onShownAgain?.()
    return true
  }

  private get backIsOurs() {
    return this.keepsBack || this.pages.peek().length > 1
  }

  private readonly onPopState = () => {
    if (history.state?.spare) return
    this.spareAhead = true
    if (!this.backIsOurs && backHolds.peek() === 0) return history.back()
    if (backHolds.peek() === 0) this.top?.onBack()
    this.catchBack()
  }

  private readonly catchBack = () => {
    if (history.state?.spare || (!this.backIsOurs && backHolds.peek() === 0)) return
    if (this.spareAhead) history.forward()
    else if (navigator.userActivation?.hasBeenActive) history.pushState({ spare: true }, '')
  }
}

export const pageStack = new PageStack()

/** The page on which a screen lies. */
export const PageContext = createContext<AnyPage | undefined>(undefined)
