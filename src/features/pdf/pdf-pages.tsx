import { Component, createRef, type RefObject } from 'preact'
import { getString } from '../../texts/localization'
import { ZoomView } from '../../ui/photos/zoom-view'
import type { Pdf } from './open-pdf'

/** In pixels: small print stays legible when it is enlarged, and a cheap phone can still hold a few such pages. */
const drawnWidth = 1440

interface PageProps {
  pdf: Pdf
  /** Counted from 1. */
  number: number
  view: RefObject<HTMLDivElement | null>
}

interface PageState {
  /** Width by height; until it is known, that of a sheet of paper. */
  ratio: number
  isDamaged?: boolean
}

/** One page, drawn only while it is near: a long document would fill the phone's memory. */
class PdfPage extends Component<PageProps, PageState> {
  override state: PageState = { ratio: 210 / 297 }
  private readonly canvas = createRef<HTMLCanvasElement>()
  private observer?: IntersectionObserver
  private drawing?: { cancel: () => void } | undefined
  private isNear = false

  override componentDidMount() {
    this.observer = new IntersectionObserver((changes) => this.come(changes.at(-1)!.isIntersecting), {
      root: this.props.view.current,
      rootMargin: '100% 0%',
    })
    this.observer.observe(this.canvas.current!)
  }

  override componentWillUnmount() {
    this.observer?.disconnect()
    this.come(false)
  }

  private come(isNear: boolean) {
    this.isNear = isNear
    this.drawing?.cancel()
    this.drawing = undefined
    if (isNear) this.draw().catch(() => this.setState({ isDamaged: true }))
    else if (this.canvas.current) this.canvas.current.width = 0
  }

  private async draw() {
    const { pdf, number } = this.props
    const page = await pdf.getPage(number)
    const { width, height } = page.getViewport({ scale: 1 })
    const canvas = this.canvas.current
    if (!this.isNear || this.drawing || !canvas) return
    this.setState({ ratio: width / height })
    const viewport = page.getViewport({ scale: drawnWidth / width })
    Object.assign(canvas, { width: viewport.width, height: viewport.height })
    const drawing = page.render({ canvasContext: canvas.getContext('2d')!, viewport })
    this.drawing = drawing
    await drawing.promise.catch((error) => {
      // It is also given up when the trader scrolls on.
      if (this.drawing === drawing) throw error
    })
  }

  override render({ number }: PageProps, { ratio, isDamaged }: PageState) {
    return (
      <div class="relative mb-2 bg-white" style={{ aspectRatio: `${ratio}` }}>
        <canvas ref={this.canvas} width={0} class="block size-full" role="img" aria-label={`PDF ${number}`} />
        {isDamaged && (
          <p class="body2_14ptRegular absolute inset-0 flex items-center justify-center p-4 text-ink-soft">
            {getString('unreadableFile')}
          </p>
        )}
      </div>
    )
  }
}

/** All pages, one below the other, as wide as the screen. */
export class PdfPages extends Component<{ pdf: Pdf }> {
  private readonly view = createRef<HTMLDivElement>()

  override componentDidMount() {
    this.view.current?.scrollTo(0, 0)
  }

  override render({ pdf }: { pdf: Pdf }) {
    return (
      <ZoomView view={this.view} class="size-full bg-ground">
        {Array.from({ length: pdf.numPages }, (_, index) => (
          <PdfPage key={index} pdf={pdf} number={index + 1} view={this.view} />
        ))}
      </ZoomView>
    )
  }
}
