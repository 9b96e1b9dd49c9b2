import { Component, createRef } from 'preact'
import { type AnyPage, PageContext, SightContext } from '../../navigation/page-stack'
import { PageContent } from './page-content'
import { tellHeading } from './page-heading'
import './page-frame.css'

interface Props {
  page: AnyPage
  /** Whether anything lies below it when it comes. The very first page is simply there. */
  comesIn: boolean
  isTop: boolean
  isCovered: boolean
  /** Closed already, and only seen until it has gone. */
  isClosed: boolean
  onGone: (page: AnyPage) => void
}

const timeToGo = 220
/** By then the page above has come in. */
const untilInert = 400

/** For a screen reader a dialog is called by what it says first; the code of some comes after the dialog. */
function nameDialog(dialog: HTMLElement, id: number) {
  const find = () => {
    const title = dialog.querySelector('h1, h2, p')
    if (!title) return
    title.id ||= `title-${id}`
    dialog.setAttribute('aria-labelledby', title.id)
    content.disconnect()
  }
  const content = new MutationObserver(find)
  content.observe(dialog, { childList: true, subtree: true })
  find()
}

/** One page in its place: a full page fills the window, a sheet or dialog lies on a veil. */
export class PageFrame extends Component<Props> {
  private readonly frame = createRef<HTMLElement>()
  private readonly veil = createRef<HTMLDivElement>()
  private readonly sheet = createRef<HTMLDivElement>()
  private readonly coming = this.props.comesIn ? 'comes' : ''

  override componentDidMount() {
    const { page } = this.props
    if (this.sheet.current) nameDialog(this.sheet.current, page.id)
    // Sooner, the page would be laid out twice before it is seen.
    requestAnimationFrame(() => setTimeout(this.takeFocus))
    if (page.options.kind === 'sheet' && this.closesOnTapOutside) void this.letPull().catch(() => {})
  }

  /** Without its code, which isn't there for the first sheet at once, a sheet is closed by a tap or by back. */
  private async letPull() {
    const { SheetPull } = await import('../overlays/sheet-pull')
    const { page } = this.props
    if (!this.sheet.current) return
    new SheetPull(this.sheet.current, this.veil.current!, () => {
      page.goBack()
      return !page.isOpen
    })
  }

  /** Unless something on the page has it already. */
  private readonly takeFocus = () => {
    const place = this.sheet.current ?? this.frame.current
    if (this.props.isTop && !place?.contains(document.activeElement)) place?.focus({ preventScroll: true })
  }

  override componentDidUpdate(before: Props) {
    const { page, isTop, isClosed, onGone } = this.props
    if (isTop || isClosed) this.setUsable()
    // The frame above takes all taps from the start. To shut off the rest costs a cheap phone as much as drawing the new
    // page, and so comes after it.
    else if (before.isTop) setTimeout(this.setUsable, untilInert)
    if (!isClosed || before.isClosed) return
    const { opener } = page
    const { body } = document
    setTimeout(() => {
      onGone(page)
      // Where the opener is out of sight by now, as on another tab, the focus would be nowhere.
      if (opener !== body && body.ownerDocument.activeElement === body)
        tellHeading(body.querySelector('[data-front=true]'))
    }, timeToGo)
    // On a page come back to, the keyboard would jump up again.
    const opensKeyboard = page.isFull && opener?.matches('input, textarea')
    if (opener instanceof HTMLElement && !opensKeyboard) opener.focus({ preventScroll: true })
  }

  private readonly setUsable = () => {
    const frame = this.frame.current
    if (frame) frame.inert = !this.props.isTop
  }

  private get closesOnTapOutside() {
    return this.props.page.options.closesOnTapOutside !== false
  }

  private readonly onLoad = ({ target }: Event) => {
    if (target instanceof HTMLIFrameElement) this.props.page.holdsFrame = true
  }

  private readonly onVeilTap = () => {
    if (this.closesOnTapOutside) this.props.page.goBack()
  }

  private readonly onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && !this.props.page.isFull) this.onVeilTap()
  }

  private overlay(motion: string) {
    const isSheet = this.props.page.options.kind === 'sheet'
    return (
      <>
        <div ref={this.veil} class={`absolute inset-0 bg-veil fades ${motion}`} onClick={this.onVeilTap} />
        <div
          ref={this.sheet}
          role="dialog"
          aria-modal="true"
          tabIndex={-1}
          class={`relative max-h-[92%] w-full overflow-y-auto overscroll-contain bg-white outline-none ${
            isSheet ? 'rounded-t-xl pb-[env(safe-area-inset-bottom)] rises' : 'rounded fades'
          } ${motion}`}
        >
          <PageContent page={this.props.page} />
        </div>
      </>
    )
  }

  override render({ page, isTop, isCovered, isClosed }: Props) {
    const { kind = 'page', isSeeThrough } = page.options
    // It is gone before what comes of it is told.
    if (isClosed && kind === 'loader') return null
    const motion = isClosed ? (isCovered ? '' : 'goes') : this.coming
    const place = {
      page: '',
      sheet: 'flex items-end',
      dialog: 'flex items-center p-4',
      loader: 'flex items-center p-4',
    }
    return (
      <PageContext.Provider value={page}>
        <SightContext.Provider value={page.sight}>
          <section
            ref={this.frame}
            tabIndex={-1}
            data-front={isTop}
            class={`absolute inset-0 isolate outline-none ${place[kind]} ${isCovered ? 'covered' : ''}`}
            onLoadCapture={this.onLoad}
            onKeyDown={this.onKeyDown}
          >
            {kind === 'page' ? (
              <div class={`h-full ${isSeeThrough ? 'fades' : 'bg-white slides-in'} ${motion}`}>
                <PageContent page={page} />
              </div>
            ) : (
              this.overlay(kind === 'loader' ? `${motion} lasting` : motion)
            )}
          </section>
        </SightContext.Provider>
      </PageContext.Provider>
    )
  }
}
