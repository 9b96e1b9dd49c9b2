import { signal } from '@preact/signals'
import { PagedList, type PageOf } from '../../core/loading/paged-list'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { tidyName } from '../../core/text-checks'
import { sendGlobalEvent } from '../../platform/analytics'
import { VoiceSearchController } from '../../platform/voice-search'
import { pageAfter } from '../records/pages'
import { type DSListDataModel, type DSListItemModel, getPostKey } from './ds-list-item-model'
import { feedStore } from './feed-store'

type AskForPosts = (which: { page: number; searchValue: string }) => Promise<Outcome<DSListDataModel>>

/** Posts page by page: all of them, or those that a search finds. One text counts for all its pages. */
export class PostSearch {
  readonly text = signal('')
  readonly voice = new VoiceSearchController()
  readonly posts: PagedList<DSListItemModel>

  /** `screen` is the list's name in the event of a search; without it no event is sent. */
  constructor(
    private readonly askForPosts: AskForPosts,
    private readonly screen?: 'ds_feed_list' | 'ds_feed_contacted',
    { areOwn = false } = {},
  ) {
    this.posts = new PagedList((page, rowsBefore, isRenewal) => this.load(page, rowsBefore, isRenewal), {
      firstPage: 1,
      keyOf: getPostKey,
      ...(areOwn && { holds: 'post' }),
    })
  }

  readonly search = (typed: string) => {
    const text = tidyName(typed)
    if (text === this.text.peek()) return
    this.text.value = text
    void this.posts.reload()
  }

  /** The units of their rates come with the configuration, which may be slower or fail: the posts don't wait for it. */
  private async load(page: number, rowsBefore: number, isRenewal = false): Promise<Outcome<PageOf<DSListItemModel>>> {
    const searchValue = this.text.peek()
    if (feedStore.isMissing) void feedStore.insist()
    const outcome = await this.askForPosts({ page, searchValue })
    if (outcome.status === 'done' && searchValue && !isRenewal)
      this.tellSearch(searchValue, outcome.value.results.length)
    return mapOutcome(outcome, pageAfter(rowsBefore))
  }

  private tellSearch(text: string, found: number) {
    if (!this.screen) return
    sendGlobalEvent('app_ds_feed_search', 'CLICK', {
      search_query: text,
      screen: this.screen,
      result: String(found),
      is_voice_search: this.voice.hasResult ? 'Yes' : 'No',
    })
    this.voice.hasResult = false
  }
}
