import { Component, createRef } from 'preact'
import { type AnyPage, PageContext } from '../../navigation/page-stack'
import { SheetPull } from '../overlays/sheet-pull'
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
    const { page, isTop } = this.props
    const place = this.sheet.current ?? this.frame.current
    if (this.sheet.current) nameDialog(this.sheet.current, page.id)
    if (isTop && !place?.contains(document.activeElement)) place?.focus({ preventScroll: true })
    if (page.options.kind === 'sheet' && this.closesOnTapOutside)
      new SheetPull(this.sheet.current!, this.veil.current!, () => {
        page.goBack()
        return !page.isOpen
      })
  }

  override componentDidUpdate(before: Props) {
    const { page, isClosed, onGone } = this.props
    if (!isClosed || before.isClosed) return
    setTimeout(() => onGone(page), timeToGo)
    const { opener } = page
    // On a page come back to, the keyboard would jump up again.
    const opensKeyboard = page.isFull && opener?.matches('input, textarea')
    if (opener instanceof HTMLElement && !opensKeyboard) opener.focus({ preventScroll: true })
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
          {this.props.page.view}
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
      page: isSeeThrough ? `fades ${motion}` : `bg-white slides-in ${motion}`,
      sheet: 'flex items-end',
      dialog: 'flex items-center p-4',
      loader: 'flex items-center p-4',
    }
    return (
      <PageContext.Provider value={page}>
        <section
          ref={this.frame}
          tabIndex={-1}
          inert={!isTop}
          class={`absolute inset-0 isolate outline-none ${place[kind]} ${isCovered ? 'covered' : ''}`}
          onLoadCapture={this.onLoad}
          onKeyDown={this.onKeyDown}
        >
          {kind === 'page' ? page.view : this.overlay(kind === 'loader' ? `${motion} lasting` : motion)}
        </section>
      </PageContext.Provider>
    )
  }
}
