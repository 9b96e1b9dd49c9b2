/*
 * Draws a banner that scrolls away with the page and, above it, a bar that stays. A listener on
 * the window turns the scroll position into isCollapsed, and the bar takes on its colour and title
 * from that. The getter showsOwner decides for the banner and for the title alike whether the page
 * is about a person or about goods, so the two agree.
 */
import { ArrowLeft, Leaf } from 'lucide-preact'
import { Component, createRef } from 'preact'
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import type { FeedKind } from '../../backend/market/feed-filter'
import { getPostPlace } from '../../backend/market/post-wording'
import { showRating } from '../../backend/records/ratings'
import { imageViewerIntent } from '../../navigation/photo-intents'
import { getString } from '../../texts/localization'
import { Rating } from '../../ui/cards/rating'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { PersonPicture } from '../../ui/pictures/person-picture'
import { PhotoCarousel } from './photo-carousel'

interface Props {
  post: DSListItemModel
  kind: FeedKind
  onBack: () => unknown
}

type PostProps = Pick<Props, 'post'>

/** From there on the bar says what the page is about. */
const collapsedFrom = 80

/**
 * The bar takes up no height, so the banner begins at the very top of the screen and has to add
 * the inset to its 190px. OwnerBanner takes the same measure as a minimum, because its texts may
 * need more room.
 */
const height = 'h-[calc(190px+env(safe-area-inset-top))]'

const UserImage = ({ post, size }: PostProps & { size: number }) => (
  <PersonPicture id="iv_user_profile" imageUrl={post.userProfileImage} size={size} class="border-2 border-white" />
)

/**
 * Stands both in the banner and in the collapsed bar, so its white text relies on the coloured
 * ground that render puts behind each.
 */
const Subtitle = ({ post }: PostProps) =>
  post.isManagedClient ? (
    <TextWithIcon
      id="tv_manage_client"
      title={getString('managedClient')}
      icon={<Leaf size={12} class="shrink-0" />}
      class="caption12ptMedium gap-1 text-white"
    />
  ) : (
    <span class="caption12ptMedium text-white" data-testid="tv_sub_header_title">
      {getString('buyers')}
    </span>
  )

/** A buyer: his picture, his business and how he is rated. */
const OwnerBanner = ({ post }: PostProps) => (
  <div class="flex min-h-[calc(190px+env(safe-area-inset-top))] items-end gap-4 px-4 pt-[calc(56px+env(safe-area-inset-top))] pb-5 text-white">
    <UserImage post={post} size={72} />
    <div class="flex min-w-0 flex-1 flex-col items-start gap-1.5">
      <p class="h4_20ptBold w-full truncate" data-testid="tv_organization">
        {post.organisation}
      </p>
      <Subtitle post={post} />
      <Rating rating={showRating(post.owner?.caRating ?? '')} />
    </div>
  </div>
)

const CommodityBanner = ({ post }: PostProps) => (
  <div class={`flex items-center justify-center bg-green-soft ${height}`}>
    <CommodityPicture id="iv_commodity" imageUrl={post.commodityImage} size={120} />
  </div>
)

/** The head of a post's page: its photos or its owner, and a bar that stays when the page is scrolled. */
export class PostHeader extends Component<Props, { isCollapsed: boolean }> {
  override state = { isCollapsed: false }
  /**
   * Marks the place of this header, by which onScroll recognises the page that it belongs to.
   */
  private readonly bar = createRef<HTMLDivElement>()

  override componentDidMount() {
    // Scroll events of an element don't bubble, so the window hears of them in the capture phase
    // alone. The listener is passive, as it doesn't hold up the scrolling.
    window.addEventListener('scroll', this.onScroll, { capture: true, passive: true })
  }

  override componentWillUnmount() {
    // The browser finds the listener by the same function and the same capture flag. That is why
    // onScroll is a field and not a method bound anew.
    window.removeEventListener('scroll', this.onScroll, { capture: true })
  }

  private readonly onScroll = ({ target }: Event) => {
    // The swipes of the photo carousel arrive here as well. It doesn't contain the bar, so its
    // position isn't mistaken for that of the page.
    if (!(target instanceof Element) || !target.contains(this.bar.current)) return
    const isCollapsed = target.scrollTop > collapsedFrom
    // Scrolling brings many events, but a new drawing is needed just when the limit is crossed: at
    // 80 the bar is still clear, at 81 it is filled.
    if (isCollapsed !== this.state.isCollapsed) this.setState({ isCollapsed })
  }

  private get showsOwner() {
    // PostDetailsView shows the commodity's picture under the same condition, because the banner
    // has no room for it then. A change here has to be made there too.
    return this.props.kind === 'DEMAND' && !this.props.post.isGlobal
  }

  private title() {
    const { post } = this.props
    const place = getPostPlace(post)
    return (
      <div class="flex min-w-0 flex-1 items-center gap-3 pr-4">
        {this.showsOwner && <UserImage post={post} size={36} />}
        <div class="min-w-0 flex-1">
          <p class="subTitle1_16ptMedium truncate">{post.isGlobal ? post.commodityName : post.organisation}</p>
          {this.showsOwner ? <Subtitle post={post} /> : <p class="caption12ptRegular truncate">{place}</p>}
        </div>
      </div>
    )
  }

  private banner() {
    const { post } = this.props
    // The owner comes first, even where the post has photos. After the check for an empty list the
    // carousel gets at least one photo.
    if (this.showsOwner) return <OwnerBanner post={post} />
    if (post.images.length === 0) return <CommodityBanner post={post} />
    return (
      <PhotoCarousel
        images={post.images}
        screen="ds_feed_post"
        photoId="tap_open_gallery_view"
        onTap={() => imageViewerIntent(post.images)}
        class={height}
      />
    )
  }

  override render({ post, onBack }: Props, { isCollapsed }: { isCollapsed: boolean }) {
    // One colour for the ground behind the banner and for the collapsed bar, so that the bar looks
    // like a part of the banner that has stayed.
    const color = post.isManagedClient ? 'bg-berry' : 'bg-primary'
    // The sticky box has no height and its content hangs out over the banner. While the bar is
    // clear, a dark disc keeps the white arrow readable on bright photos; the filled bar does
    // without it.
    return (
      <>
        <div ref={this.bar} class="sticky top-0 z-10 h-0">
          <div
            class={`flex items-center px-1 pt-[env(safe-area-inset-top)] text-white transition-colors ${isCollapsed ? `${color} shadow-md shadow-shadow` : ''}`}
          >
            <span class="flex h-14 items-center">
              <ToolBarAction
                icon={
                  <span
                    class={`flex size-9 items-center justify-center rounded-full ${isCollapsed ? '' : 'bg-black/32'}`}
                  >
                    <ArrowLeft size={24} strokeWidth={1.5} />
                  </span>
                }
                label={getString('goBack')}
                id="back"
                onTap={onBack}
              />
            </span>
            {isCollapsed && this.title()}
          </div>
        </div>
        <div class={color}>{this.banner()}</div>
      </>
    )
  }
}
