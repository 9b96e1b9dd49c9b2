import type { ComponentChildren } from 'preact'
import { type DSListItemModel, getPostKey } from '../../backend/market/ds-list-item-model'
import type { FeedKind } from '../../backend/market/feed-filter'
import type { Loadable } from '../../core/loading/loadable'
import { getString, type TextKey } from '../../texts/localization'
import { DividerDottedLine } from '../../ui/cards/divider'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { NothingFound } from '../../ui/lists/notice-view'
import { PostCardShimmer } from '../../ui/skeletons/feed-shimmer'
import { FeedVideos } from './feed-videos'

/** That nothing was found, and for what. */
export const NoPosts = ({ searchText, text = 'noResultsFound' }: { searchText: string; text?: TextKey }) => (
  <div class="bg-white" data-testid="tv_no_result_found">
    <NothingFound message={searchText ? `${getString(text)} "${searchText}"` : getString('noResultsFound')} />
  </div>
)

interface Props {
  kind: FeedKind
  searchText: string
  posts: Loadable<readonly DSListItemModel[]>
  drawPost: (post: DSListItemModel) => ComponentChildren
  screen: string
  /** What stands after so many posts. */
  end: (count: number) => ComponentChildren
}

/** What else there is for a trader whose search or filter has found nothing. */
export const OtherPosts = ({ kind, searchText, posts, drawPost, screen, end }: Props) => (
  <>
    <NoPosts searchText={searchText} text="noResultsFoundFor" />
    <LoadStateView source={posts} skeleton={<PostCardShimmer />} empty={end(0)}>
      {(others) => (
        <>
          <div class="bg-white px-4 pb-3">
            <DividerDottedLine kind="dashes" class="mb-6 text-ink-soft" />
            <h2 class="subTitle1_16ptBold text-ink">
              {getString(kind === 'DEMAND' ? 'otherRequirements' : 'otherCommodities')}
            </h2>
          </div>
          {others.map((post, index) => (
            <div key={getPostKey(post)}>
              {drawPost(post)}
              <FeedVideos position={index + 1} screen={screen} />
            </div>
          ))}
          {end(others.length)}
        </>
      )}
    </LoadStateView>
  </>
)
