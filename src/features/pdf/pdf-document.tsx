import { Component } from 'preact'
import { Loadable } from '../../core/loading'
import { done } from '../../core/outcome'
import { getString } from '../../texts/localization'
import { ButtonNude } from '../../ui/button'
import { ProgressRing } from '../../ui/progress-bar'
import { openPdf } from './open-pdf'
import { PdfPages } from './pdf-pages'

interface Props {
  address: string
}

/** The document at an address, filling whatever it is put into. */
export class PdfDocument extends Component<Props> {
  private readonly pdf = new Loadable(async () => done(await openPdf(this.props.address)))

  override componentDidMount() {
    void this.pdf.reload()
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
            <ButtonNude title={getString('try_again')} onTap={retry} />
          </>
        )}
      </div>
    )
  }
}
