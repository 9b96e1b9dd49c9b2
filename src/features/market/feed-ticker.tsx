import { Bell } from 'lucide-preact'
import { feedStore } from '../../backend/market/feed-store'
import { AppPreferences } from '../../core/app-preferences'
import { Marquee } from '../../ui/cards/marquee'
import { Shimmer } from '../../ui/skeletons/shimmer'

/** What the operator wants every trader to read. */
export const FeedTicker = () => {
  const { tickerFlag, tickerText } = feedStore.value.value ?? {}
  // Its place is kept also between two tries, or the filters below would move with each.
  if (!feedStore.value.value && AppPreferences.hasFeedTicker)
    return <div class="h-7 bg-amber-soft px-4 py-1.5">{feedStore.isLoading.value && <Shimmer class="h-4" />}</div>
  return (
    tickerFlag &&
    tickerText && (
      <div
        class="flex items-center gap-2 bg-amber-soft py-1.5 pl-4 motion-reduce:pr-4"
        data-testid="view_marquee_ticker"
      >
        <Bell size={14} class="shrink-0 text-amber-dark" data-testid="ic_bell_ticker" />
        <Marquee text={tickerText} class="caption12ptMedium flex-1 text-ink" />
      </div>
    )
  )
}
