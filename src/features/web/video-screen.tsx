/*
 * Fills the screen with a video and lays a close button over it. The address decides the player: a
 * YouTube id goes to the YouTube player, any other address to the plain one. One event is sent on
 * opening and another on closing.
 */
import { X } from 'lucide-preact'
import { showToast } from '../../core/messages'
import { type EventMap, sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'
import { getYoutubeId } from '../../ui/pictures/media-type'
import { VideoPlayer } from './video-player'
import { YouTubePlayer } from './youtube-player'

interface Props {
  address: string
  /** Sent when the video is opened. */
  event: string
  /** Sent when the trader closes it. */
  closeEvent: string
  /**
   * Goes only with `closeEvent`; neither the opening event nor the substitute for a missing
   * `closeEvent` carries it.
   */
  eventMap?: EventMap
}

/** An address of YouTube, or the bare id of a video there. */
const readVideoId = (address: string) => getYoutubeId(address) ?? /^(?!.*http)[\w-]{11}$/.exec(address)?.[0]

/** A tutorial or help video. */
export class VideoScreen extends BaseScreen<Props> {
  override getScreenColor() {
    return 'bg-ink'
  }

  override getPageName() {
    return getString('textVideoTutorials')
  }

  override onScreenReady() {
    const { address, event } = this.props
    // The screen stays open after this message, with nothing but the close button on it.
    if (!address) showToast("Source can't be empty!")
    if (event) sendGlobalEvent(event, 'PAGE_LOAD')
  }

  private readonly close = () => {
    const { event, closeEvent, eventMap } = this.props
    if (closeEvent) sendGlobalEvent(closeEvent, 'CLICK', { ...eventMap })
    else sendGlobalEvent(event, 'CLICK', { action: 'close' })
    this.context?.close()
  }

  private player() {
    const { address } = this.props
    // The pattern for bare ids wants exactly eleven letters, digits, underscores or hyphens:
    // `harvest.mp4` has eleven characters too, but its dot rules it out.
    const videoId = readVideoId(address)
    if (videoId) return <YouTubePlayer videoId={videoId} />
    // With the address as key, another address gets a fresh player, free of an earlier failure.
    return address && <VideoPlayer key={address} address={address} />
  }

  override getBody() {
    return (
      <div class="relative flex size-full items-center pt-[env(safe-area-inset-top)] pb-[env(safe-area-inset-bottom)]">
        {this.player()}
        <div class="absolute top-[env(safe-area-inset-top)] right-0 text-white">
          <ToolBarAction icon={<X size={25} />} label={getString('close')} id="close" onTap={this.close} />
        </div>
      </div>
    )
  }
}
