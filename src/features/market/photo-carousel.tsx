import { Component } from 'preact'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { NetworkImageView } from '../../ui/pictures/network-image-view'

interface Props {
  images: readonly string[]
  /** The page's name in the event of a swipe. */
  screen: string
  /** Without it the photos are only there to be seen. */
  onTap?: () => unknown
  /** The handle of each photo, in place of its number. */
  photoId?: string
  /** Size and corners, such as `aspect-2/1 rounded-lg`. */
  class?: string
}

/** Keeps bright photos apart from what is written on them. */
export const PhotoShade = () => (
  <span class="pointer-events-none absolute inset-0 bg-linear-to-b from-black/32 via-transparent to-black/32" />
)

/** The photos of a post, one beside the other. Dots say how many there are. */
export class PhotoCarousel extends Component<Props, { index: number }> {
  override state = { index: 0 }

  private readonly onScroll = ({ currentTarget: { scrollLeft, clientWidth } }: { currentTarget: HTMLElement }) => {
    const index = Math.round(scrollLeft / clientWidth)
    if (index === this.state.index) return
    this.setState({ index })
    sendGlobalEvent('app_ds_feed_listing_photo_swipe', 'CLICK', { screen: this.props.screen })
  }

  private dots() {
    return (
      <span class="pointer-events-none absolute inset-x-0 bottom-3 flex justify-center gap-2">
        {this.props.images.map((image, index) => (
          <span
            key={image}
            class={`size-2 rounded-full ${index === this.state.index ? 'bg-green-line' : 'bg-white/60'}`}
          />
        ))}
      </span>
    )
  }

  private photo(image: string, index: number) {
    const { onTap, photoId = `cv_carousel_pos ${index}` } = this.props
    const label = `${getString('photo')} ${index + 1}`
    const look = 'block size-full shrink-0 snap-center snap-always'
    if (!onTap) return <NetworkImageView key={image} id={photoId} imageUrl={image} label={label} class={look} />
    return (
      <Pressable key={image} id={photoId} label={label} onTap={onTap} class={look}>
        <NetworkImageView imageUrl={image} class="size-full" />
      </Pressable>
    )
  }

  override render({ images, class: look = '' }: Props) {
    return (
      <div class={`relative overflow-hidden bg-ground ${look}`} data-testid="view_carousel">
        <div
          class="flex size-full snap-x snap-mandatory overflow-x-auto overflow-y-hidden [scrollbar-width:none]"
          onScroll={this.onScroll}
        >
          {images.map((image, index) => this.photo(image, index))}
        </div>
        <PhotoShade />
        {images.length > 1 && this.dots()}
      </div>
    )
  }
}
