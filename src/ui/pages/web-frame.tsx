import { Component, createRef } from 'preact'
import { isOnline } from '../../core/connection'
import { type AnyPage, PageContext } from '../../navigation/page-stack'
import { whoOpens } from '../../platform/launchers'
import { getString } from '../../texts/localization'
import { NoInternetNotice } from '../lists/no-internet-notice'
import { FailureNotice } from '../lists/notice-view'
import '../skeletons/shimmer.css'

interface Props {
  /** What a screen reader says of the frame. */
  title: string
  address?: string
  /** A whole document that the back end has written, in place of an address. */
  html?: string
  /** What the page may use of the phone, beside the full screen. The browser asks the trader. */
  allowed?: string
  /** The page asks to go back, by posting "appActivityBack" to the app. */
  onBack?: () => void
}

/** A page may open others and the phone's apps, but never take the app's own place. */
const permissions = [
  'allow-scripts',
  'allow-forms',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
  'allow-downloads',
  'allow-presentation',
].join(' ')

/** With an origin of its own a page keeps its sign-in. One that lies on ours would reach the trader's session. */
function sandboxOf(address: string | undefined) {
  const isForeign = address !== undefined && new URL(address, location.href).origin !== location.origin
  return isForeign ? `${permissions} allow-same-origin` : permissions
}

/** Shows what others have written: it runs, yet reaches nothing of the app. */
export class WebFrame extends Component<Props, { isLoaded?: boolean }> {
  static override contextType = PageContext
  declare context: AnyPage | undefined
  private readonly frame = createRef<HTMLIFrameElement>()
  private hasBegun = false

  override componentDidMount() {
    if (this.context) this.context.holdsFrame = true
    addEventListener('message', this.onMessage)
  }

  override componentWillUnmount() {
    removeEventListener('message', this.onMessage)
  }

  private readonly onMessage = ({ source, data }: MessageEvent) => {
    if (source && source === this.frame.current?.contentWindow && data === 'appActivityBack') this.props.onBack?.()
  }

  override render({ address, html, title, allowed = '' }: Props) {
    if (address !== undefined && whoOpens(address) !== 'browser')
      return <FailureNotice message={getString('someWentWrong')} />
    // A browser doesn't tell whether a page has arrived: without a connection it isn't asked for.
    this.hasBegun ||= address === undefined || isOnline.value
    if (!this.hasBegun) return <NoInternetNotice />
    return (
      <div class="relative size-full">
        {!this.state.isLoaded && (
          <div class="absolute inset-x-0 top-0" role="progressbar" aria-label={getString('loading')}>
            <div class="shimmer h-1 [--shimmer-base:var(--color-green-soft)] [--shimmer-light:var(--color-sun)]" />
          </div>
        )}
        <iframe
          key={address}
          ref={this.frame}
          title={title}
          src={address}
          srcdoc={html}
          sandbox={sandboxOf(address)}
          allow={`fullscreen; ${allowed}`}
          class="size-full"
          onLoad={() => this.setState({ isLoaded: true })}
        />
      </div>
    )
  }
}
