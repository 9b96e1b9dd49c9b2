import { Component } from 'preact'
import { Loadable } from '../../core/loading'
import { done } from '../../core/outcome'
import { getString } from '../../texts/localization'
import { TextButton } from '../../ui/buttons/button'
import { ProgressRing } from '../../ui/overlays/progress-bar'
import { openPdf, type Pdf } from './open-pdf'
import { PdfPages } from './pdf-pages'

interface Props {
  address: string
}

/** The document at an address, filling whatever it is put into. */
export class PdfDocument extends Component<Props> {
  private opening?: Promise<Pdf>
  private readonly pdf = new Loadable(async () => {
    this.opening = openPdf(this.props.address)
    return done(await this.opening)
  })

  override componentDidMount() {
    void this.pdf.reload()
  }

  /** A document that is still on its way is given up as soon as it is there. */
  override componentWillUnmount() {
    this.opening?.then(
      (pdf) => pdf.destroy(),
      () => {},
    )
  }

  override render() {
    const { state, value, retry } = this.pdf
    if (value.value) return <PdfPages pdf={value.value} />
    return (
      <div class="flex h-full flex-col items-center justify-center gap-2 p-4 text-center">
        {state.value === 'loading' ? (
          <ProgressRing class="size-[50px] border-4 text-green" />
        ) : (
          <>
            <p class="body2_14ptRegular text-ink-soft">{getString('enable_internet_view_ezorvi')}</p>
            <TextButton title={getString('try_again')} onTap={retry} />
          </>
        )}
      </div>
    )
  }
}
