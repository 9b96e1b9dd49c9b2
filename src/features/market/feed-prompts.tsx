import type { Signal } from '@preact/signals'
import { Component, createRef } from 'preact'
import type { FeedKind } from '../../backend/market/feed-filter'
import { AppPreferences } from '../../core/app-preferences'
import { PostPrompt, startPost } from './post-prompt'
import { getEndPosition, getPositionAfter } from './prompt-places'

/** Whether the operator wants prompts between the posts, and no button over them. */
export const standsBetween = () => AppPreferences.postSellCommodityInBetween === 'true'

/** Leads the trader to a post of his own. `screen` says where in the feed he was asked. */
export const startPostFromFeed = (screen: string, position?: number) =>
  startPost({ screen, card_position: position === undefined ? 'null' : String(position) })

const getText = (kind: FeedKind) =>
  kind === 'DEMAND' ? 'didNotFindAnyMatchingRequirements' : 'didNotFindAnyMatchingCommodities'

/** Stands behind every third post. */
export const PromptBetween = ({ kind, index }: { kind: FeedKind; index: number }) => {
  const position = standsBetween() && getPositionAfter(index)
  return (
    position && (
      <PostPrompt
        text={getText(kind)}
        onTap={() => startPostFromFeed('ds_feed_list_card', position)}
        class="mb-2 bg-ground pb-4"
      />
    )
  )
}

interface Props {
  kind: FeedKind
  /** How many posts stand before it. */
  count: number
  /** Follows whether the trader sees it. */
  isInSight: Signal<boolean>
}

/** Stands behind the last post. */
export class PromptAtEnd extends Component<Props> {
  private readonly place = createRef<HTMLDivElement>()
  private readonly observer = new IntersectionObserver((entries) => {
    this.props.isInSight.value = entries.at(-1)?.isIntersecting ?? false
  })

  override componentDidMount() {
    if (this.place.current) this.observer.observe(this.place.current)
  }

  override componentWillUnmount() {
    this.observer.disconnect()
    this.props.isInSight.value = false
  }

  override render({ kind, count }: Props) {
    const position = getEndPosition(count, standsBetween())
    return (
      <div ref={this.place}>
        {position && (
          <PostPrompt text={getText(kind)} onTap={() => startPostFromFeed('ds_feed_list_card_end', position)} />
        )}
      </div>
    )
  }
}
