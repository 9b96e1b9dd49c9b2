import { Component } from 'preact'
import { Loadable } from '../../core/loading'
import { FileView } from '../../ui/photos/file-view'
import { openPdf } from './open-pdf'
import { PdfPages } from './pdf-pages'

interface Props {
  address: string
}

/** The document at an address, filling whatever it is put into. */
export class PdfDocument extends Component<Props> {
  private opening?: ReturnType<typeof openPdf>
  private readonly pdf = new Loadable(() => {
    this.opening = openPdf(this.props.address)
    return this.opening
  })

  override componentDidMount() {
    void this.pdf.reload()
  }

  /** A document that is still on its way is given up as soon as it is there. */
  override componentWillUnmount() {
    this.opening?.then(
      (outcome) => {
        if (outcome.status === 'done') void outcome.value.destroy()
      },
      () => {},
    )
  }

  override render() {
    return <FileView source={this.pdf}>{(pdf) => <PdfPages pdf={pdf} />}</FileView>
  }
}
