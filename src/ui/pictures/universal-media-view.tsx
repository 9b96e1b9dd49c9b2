import { Component, type ComponentChildren } from 'preact'
import { Pressable } from '../buttons/pressable'
import { LottieView } from './lottie-view'
import { getMediaType, getYoutubeId } from './media-type'
import { failureOf, fits, hasFailed, type PictureSettings, type PictureState } from './network-image-view'
import { getSize } from './size'

interface Props extends PictureSettings {
  imagePath: string | null | undefined
  /** "SVG", "LOTTIE", "PNG", "IMAGE" or "VIDEO", as the server says; without it the address's ending decides. */
  mediaTypeEnum?: string | null | undefined
  errorView?: ComponentChildren
}

const smallest = 32

/** Whatever a card or button of the server names: a picture, a drawing, an animation or a video. */
export class UniversalMediaView extends Component<Props, PictureState> {
  override state: PictureState = {}

  private media(address: string) {
    const { fit = 'contain', label = '' } = this.props
    // Both callbacks keep the address they were made for, so a late load of a former picture can't
    // pass for the current one.
    const onShown = () => this.setState({ shown: address })
    const onFailed = () => this.setState(failureOf(address))
    const place = `absolute inset-0 size-full ${fits[fit]}`
    switch (getMediaType(address, this.props.mediaTypeEnum)) {
      case 'NETWORK_IMAGE':
      case 'NETWORK_SVG':
        return (
          <img
            key={address}
            src={address}
            alt={label}
            loading="lazy"
            decoding="async"
            draggable={false}
            class={place}
            onLoad={onShown}
            onError={onFailed}
          />
        )
      case 'NETWORK_LOTTIE':
        return <LottieView key={address} address={address} fit={fit} onShown={onShown} onFailed={onFailed} />
      case 'NETWORK_VIDEO': {
        const youtubeId = getYoutubeId(address)
        // A frame takes the taps inside it for itself, so with onTap it lets them through to the
        // surrounding Pressable. It has no onError, so a failed embed isn't recorded here.
        if (youtubeId)
          return (
            <iframe
              key={address}
              src={`https://www.youtube-nocookie.com/embed/${youtubeId}?playsinline=1`}
              title={label || 'YouTube'}
              allow="autoplay; encrypted-media; fullscreen"
              class={`absolute inset-0 size-full ${this.props.onTap ? 'pointer-events-none' : ''}`}
              onLoad={onShown}
            />
          )
        // Browsers let a video start by itself only when it is muted, and iPhones play it in its
        // place only with playsInline.
        return (
          <video
            key={address}
            src={address}
            aria-label={label}
            class={place}
            autoPlay
            muted
            loop
            playsInline
            onLoadedData={onShown}
            onError={onFailed}
          />
        )
      }
      case 'ERROR':
        return undefined
    }
  }

  override render(
    { imagePath, width, height, isCircular, placeholder, errorView, label, id, onTap, class: look = '' }: Props,
    state: PictureState,
  ) {
    // Undefined for a null or empty path, for an address that has failed, and for the media type
    // ERROR; all three lead to the error view.
    const media = imagePath && !hasFailed(state, imagePath) ? this.media(imagePath) : undefined
    const standIn = media ? placeholder : (errorView ?? <span class="bg-red-soft" />)
    // A width of 0 counts as a size too. Only without width, height and class does the box fall
    // back to 32 by 32.
    const isSized = width !== undefined || height !== undefined || look !== ''
    const content = (
      <span
        class={`relative block size-full overflow-hidden ${isCircular ? 'rounded-full' : ''}`}
        style={isSized ? getSize(width, height) : getSize(smallest, smallest)}
        data-testid={onTap ? undefined : id}
      >
        {(!media || imagePath !== state.shown) && <span class="absolute inset-0 flex *:size-full">{standIn}</span>}
        {media}
      </span>
    )
    if (!onTap) return <span class={`block shrink-0 ${look}`}>{content}</span>
    return (
      <Pressable
        onTap={onTap}
        id={id}
        label={label}
        class={`block shrink-0 ${isCircular ? 'rounded-full' : ''} ${look}`}
      >
        {content}
      </Pressable>
    )
  }
}
