import { computed, type ReadonlySignal, signal } from '@preact/signals'
import { createContext, type VNode } from 'preact'
import { backHolds } from '../core/back-hold'
import { isInForeground } from '../core/foreground'
import { BackKey } from './back-key'

export interface PageOptions {
  /** The name by which "close down to" finds the page. */
  name?: string
  /**
   * Sheets and dialogs leave the page below them in sight. A loader is a dialog that takes all taps from the start, is
   * seen only when it lasts, and is gone at once.
   */
  kind?: 'page' | 'sheet' | 'dialog' | 'loader'
  /** The screen's name in a link, and the id beside it: so the trader finds it again when the app starts anew. */
  link?: readonly [screenName: string, id?: string]
  /** A page through which the one below is seen. */
  isSeeThrough?: boolean
  /** False where a tap beside a sheet or dialog, or pulling the sheet down, must not close it. */
  closesOnTapOutside?: boolean
}

let lastId = 0

/** One open page, sheet or dialog. Whoever opened it awaits `closed`: its result, or nothing after back. */
export class Page<Result = unknown> {
  readonly id = ++lastId
  readonly closed: Promise<Result | undefined>
  /** Hands the result to the opener. Only the stack calls it, once the page has gone: anybody else calls `close`. */
  finish!: (result?: Result) => void
  /** Foreign pages in a frame add entries to the browser's history. */
  holdsFrame = false
  /** What had the focus when the page was opened gets it back afterwards. */
  readonly opener = document.activeElement
  private isBackKept = false

  /** What a press of back does. The screen on the page may set its own. */
  onBack: () => void = () => this.close()
  /** How often it has come back from under another page, sheet or dialog. Loaders don't count. */
  readonly returns = signal(0)
  /** Another number each time it comes into sight, and 0 while it can't be seen. */
  readonly sight = computed(() => (isInForeground.value && !this.stack.isCovered(this) ? 1 + this.returns.value : 0))
  /** What lies open on the page and is closed before it, such as a search. Each tells whether it was open. */
  readonly closesFirst = new Set<() => boolean>()
  /** The full page above has been closed, and this one is in front again. */
  onShownAgain?: () => void

  constructor(
    private readonly stack: PageStack,
    readonly view: VNode,
    readonly options: PageOptions = {},
  ) {
    this.closed = new Promise((resolve) => {
      this.finish = resolve
    })
  }

  get isOpen() {
    return this.stack.pages.peek().includes(this)
  }

  /** No other full page lies above it. */
  get isInFront() {
    return this.stack.front === this
  }

  /** On the last page back leaves the app, unless this is true: then the page hears of the press first. */
  get keepsBack() {
    return this.isBackKept
  }

  set keepsBack(isKept) {
    this.isBackKept = isKept
    this.stack.prepareBack()
  }

  get isFull() {
    return (this.options.kind ?? 'page') === 'page'
  }

  /** Closes this very page, whatever lies above it. */
  readonly close = (result?: Result) => this.stack.remove([this], result)

  /** Goes back as the phone's key does, so not while something is being sent. */
  readonly goBack = () => {
    if (backHolds.peek() > 0) return
    for (const close of this.closesFirst) if (close()) return
    this.onBack()
  }
}

// biome-ignore lint/suspicious/noExplicitAny: pages of all results lie on one stack.
export type AnyPage = Page<any>

const isFull = (page: AnyPage) => page.isFull

/** The app owns its pages; the browser only tells it of the phone's back key. */
export class PageStack {
  readonly pages = signal<readonly AnyPage[]>([])
  private readonly backKey = new BackKey(
    () => this.pages.peek().length > 1 || backHolds.peek() > 0 || this.top?.keepsBack === true,
    () => this.top?.goBack(),
  )

  constructor() {
    backHolds.subscribe(() => this.prepareBack())
  }

  get top(): AnyPage | undefined {
    return this.pages.peek().at(-1)
  }

  /** The full page that lies above all others. */
  get front(): AnyPage | undefined {
    return this.pages.value.findLast(isFull)
  }

  isCovered(page: AnyPage) {
    const pages = this.pages.value
    return pages.slice(pages.indexOf(page) + 1).some((above) => above.isFull && !above.options.isSeeThrough)
  }

  prepareBack() {
    this.backKey.prepare()
  }

  open<Result>(view: VNode, options?: PageOptions): Page<Result> {
    const page = new Page<Result>(this, view, options)
    this.pages.value = [...this.pages.peek(), page]
    this.prepareBack()
    return page
  }

  /** Puts a page in place of the topmost full page and of what lies on it. */
  replaceTop<Result>(view: VNode, options?: PageOptions): Page<Result> {
    const pages = this.pages.peek()
    return this.openInPlaceOf(pages.slice(pages.findLastIndex(isFull)), view, options)
  }

  /** Opens a page and closes all others. */
  openAlone<Result>(view: VNode, options?: PageOptions): Page<Result> {
    return this.openInPlaceOf(this.pages.peek(), view, options)
  }

  private openInPlaceOf<Result>(replaced: readonly AnyPage[], view: VNode, options?: PageOptions): Page<Result> {
    const page = this.open<Result>(view, options)
    this.remove(replaced)
    return page
  }

  /** Closes every page above the last one of this name; nothing when there is none. */
  closeDownTo(name: string) {
    const pages = this.pages.peek()
    const below = pages.findLastIndex((page) => page.options.name === name)
    if (below >= 0) this.remove(pages.slice(below + 1))
  }

  /** What has been opened since this page; nothing once it is closed itself. */
  getAbove(page: AnyPage): readonly AnyPage[] {
    const pages = this.pages.peek()
    return page.isOpen ? pages.slice(pages.indexOf(page) + 1) : []
  }

  /** Closes the further steps of a flow that began on this page. A second flow of its kind above them stays open. */
  closeStepsAbove(page: AnyPage) {
    const steps = this.getAbove(page)
    const next = steps.findIndex(({ options }) => options.name === page.options.name)
    this.remove(next < 0 ? steps : steps.slice(0, next))
  }

  /** Leaves the app, as back on its last page does. */
  leaveApp() {
    if (this.top) this.top.keepsBack = false
    this.backKey.leaveApp()
  }

  remove(gone: readonly AnyPage[], result?: unknown) {
    const pages = this.pages.peek()
    const closing = pages.filter((page) => gone.includes(page))
    if (closing.length === 0) return
    const left = pages.filter((page) => !gone.includes(page))
    const front = left.findLast(isFull)
    const isShownAgain = front !== pages.findLast(isFull)
    const hasContent = (page: AnyPage) => page.options.kind !== 'loader'
    const top = left.findLast(hasContent)
    if (top && top !== pages.findLast(hasContent)) top.returns.value++
    this.pages.value = left
    for (const page of closing.reverse()) page.finish(result)
    const holdsFrame = (page: AnyPage) => page.holdsFrame
    // On the first page, frames only show something.
    this.backKey.prepare({ hasFrameClosed: closing.some(holdsFrame) && !left.slice(1).some(holdsFrame) })
    if (isShownAgain) front?.onShownAgain?.()
  }
}

export const pageStack = new PageStack()

/** The page on which a screen lies. */
export const PageContext = createContext<AnyPage | undefined>(undefined)

/** The same as a page's `sight`, for what lies on it: a tab may be out of sight while its page isn't. */
export const SightContext = createContext<ReadonlySignal<number>>(signal(1))
