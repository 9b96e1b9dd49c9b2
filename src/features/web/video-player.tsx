import { Component, createRef } from 'preact'
import { getString } from '../../texts/localization'
import { FailureNotice } from '../../ui/lists/notice-view'

const wantsFullScreen = (address: string) =>
  new URLSearchParams(/\?([^#]*)/.exec(address)?.[1]).get('fullScreen')?.toLowerCase() === 'true'

/** Plays a video file with the browser's own controls. */
export class VideoPlayer extends Component<{ address: string }, { hasFailed: boolean }> {
  override state = { hasFailed: false }
  private readonly video = createRef<HTMLVideoElement>()

  override componentDidMount() {
    // Browsers allow it only soon after a tap; without it the video plays in its place.
    if (wantsFullScreen(this.props.address)) this.video.current?.requestFullscreen?.().catch(() => undefined)
  }

  override render({ address }: { address: string }, { hasFailed }: { hasFailed: boolean }) {
    if (hasFailed)
      return (
        <div class="w-full bg-white">
          <FailureNotice message={getString('someWentWrong')} onRetry={() => this.setState({ hasFailed: false })} />
        </div>
      )
    return (
      // biome-ignore lint/a11y/useMediaCaption: the back end has no captions for its videos.
      <video
        ref={this.video}
        src={address}
        controls
        autoPlay
        playsInline
        disablePictureInPicture
        controlsList="nodownload noplaybackrate noremoteplayback"
        class="size-full [&::-webkit-media-controls-mute-button]:hidden"
        onError={() => this.setState({ hasFailed: true })}
      />
    )
  }
}
