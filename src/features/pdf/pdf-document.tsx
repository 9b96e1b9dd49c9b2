import { Component } from 'preact'
import { Loadable } from '../../core/loading/loadable'
import { Pressable } from '../../ui/buttons/pressable'
import { FileView } from '../../ui/photos/file-view'
import { type Keeping, openPdf } from './open-pdf'
import { PdfPages } from './pdf-pages'

interface Props {
  address: string
  keeping?: Keeping
  /** Where it is only a preview, a tap anywhere on it opens more. */
  preview?: { label: string; onTap: () => unknown }
  /** After each try: whether it can be read. */
  onTried?: (isReadable: boolean) => unknown
}

/** The document at an address, filling whatever it is put into. */
export class PdfDocument extends Component<Props> {
  private opening?: ReturnType<typeof openPdf>
  private readonly pdf = new Loadable(
    () => {
      this.opening = openPdf(this.props.address, this.props.keeping)
      return this.opening
    },
    { isFixed: true },
  )

  private stopTelling?: () => void

  override componentDidMount() {
    void this.pdf.reload()
    this.stopTelling = this.pdf.state.subscribe((state) => {
      if (state !== 'loading') this.props.onTried?.(state === 'ready')
    })
  }

  /** A document that is still on its way is given up as soon as it is there. */
  override componentWillUnmount() {
    this.stopTelling?.()
    this.opening?.then(
      (outcome) => {
        if (outcome.status === 'done') void outcome.value.destroy()
      },
      () => {},
    )
  }

  override render() {
    const { preview } = this.props
    return (
      <FileView source={this.pdf}>
        {(pdf) =>
          preview ? (
            <Pressable id="viewDocument" {...preview} class="block size-full">
              <span class="block size-full" inert>
                <PdfPages pdf={pdf} />
              </span>
            </Pressable>
          ) : (
            <PdfPages pdf={pdf} />
          )
        }
      </FileView>
    )
  }
}
