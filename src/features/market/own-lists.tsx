/*
 * Draws a row of two buttons, one to the people the trader has called and one to his own posts,
 * with the counts from the feed's config. Until that config has come there is either a shimmer or
 * nothing at all. A tap goes through openList, which reports it and then chooses between a toast,
 * the word about being offline, and opening the list.
 */
import { FileText, type LucideIcon, PhoneCall } from 'lucide-preact'
import type { FeedKind } from '../../backend/market/feed-filter'
import { feedStore } from '../../backend/market/feed-store'
import { AppPreferences } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { dsContactedListIntent, dsMyPostListIntent } from '../../navigation/market-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString, type TextKey } from '../../texts/localization'
import { RoundButton } from '../../ui/buttons/button'
import { DividerDottedLine } from '../../ui/cards/divider'
import { OwnPostShimmer } from '../../ui/skeletons/feed-shimmer'

interface OwnList {
  id: string
  title: TextKey
  icon: LucideIcon
  /** Absent where nobody has told it: the list itself shows what is in it. */
  count: number | undefined
  event: string
  /** What is said while there is nothing in it. */
  none: TextKey
  open: () => unknown
}

/**
 * The event goes out first, so a tap that ends in a toast is reported too. An empty list is told
 * before the connection is checked, because that answer needs no network. An undefined count isn't
 * 0: it is reported as an empty text, and the list is opened.
 */
function openList({ count, event, none, open }: OwnList) {
  sendGlobalEvent(event, 'CLICK', { count: String(count ?? '') })
  if (count === 0) return showToast(getString(none))
  if (tellIfOffline()) return
  return open()
}

/** The ways to whom the trader has called, and to what he has published himself; none before there is either. */
export const OwnLists = ({ kind }: { kind: FeedKind }) => {
  const config = feedStore.value.value
  // Without a config the shimmer needs both a load under way and the remembered flag, so a trader
  // without lists sees no row appear and vanish. After a failed load nothing is drawn.
  if (!config) return feedStore.state.value === 'loading' && AppPreferences.hasOwnLists ? <OwnPostShimmer /> : null
  const { contactedCount, postsCount } = config
  // Both counts have to be exactly 0. With 0 and 3 both buttons stay, and the first one answers
  // with its toast; an undefined count keeps the row as well.
  if (contactedCount === 0 && postsCount === 0) return null
  const isDemand = kind === 'DEMAND'
  const lists: OwnList[] = [
    {
      id: 'btn_contacted',
      title: 'contacted_sellers_screentitle',
      icon: PhoneCall,
      count: contactedCount,
      event: 'app_ds_feed_contacted',
      none: isDemand ? 'youHaveNotContactBuyer' : 'youHaveNotContactedSupplier',
      open: dsContactedListIntent,
    },
    {
      id: 'btn_my_posts',
      title: 'myPosts',
      icon: FileText,
      count: postsCount,
      event: 'app_ds_feed_my_posts',
      none: isDemand ? 'youHaveNotSubmittedSupply' : 'youHaveNotSubmittedRequirement',
      open: dsMyPostListIntent,
    },
  ]
  return (
    <>
      <DividerDottedLine kind="dashes" class="mx-4 mt-1 w-auto! text-ink-faint" />
      <div class="flex gap-3 px-4 py-3">
        {lists.map((list) => (
          <RoundButton
            key={list.id}
            id={list.id}
            size="medium"
            title={list.count === undefined ? getString(list.title) : `${getString(list.title)} (${list.count})`}
            icon={<list.icon size={14} strokeWidth={1.5} class="shrink-0 text-green-dark" />}
            onTap={() => openList(list)}
            class="min-w-0 flex-1 rounded! border border-line-strong bg-white text-ink shadow-none!"
          />
        ))}
      </div>
    </>
  )
}
