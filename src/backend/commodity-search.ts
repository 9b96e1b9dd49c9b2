import { signal } from '@preact/signals'
import { Loading } from '../core/loading/loading'
import type { CommodityPickerMapModel } from './records/commodity-picker-model'
import { findCommodities, getAllCommodities } from './rest-client/commodities'

/** The commodities by category, all of them or what a search has found. */
export class CommoditySearch extends Loading<readonly CommodityPickerMapModel[]> {
  /** What was asked for last. */
  readonly searchText = signal('')
  private answeredText = ''

  constructor() {
    super([])
  }

  /** What is there stays until the answer comes; what a later search finds never gives way to an earlier one's. */
  readonly getCommodityList = async (searchText = '') => {
    this.searchText.value = searchText
    await this.ask(
      () => (searchText ? findCommodities(searchText) : getAllCommodities()),
      (categories) => {
        this.answeredText = searchText
        this.value.value = categories
      },
    )
    const isOutdated = this.failure.peek() && this.answeredText !== this.searchText.peek()
    if (isOutdated) this.value.value = []
  }

  readonly retry = () => this.getCommodityList(this.searchText.peek())
}
