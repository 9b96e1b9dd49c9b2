/*
 * Looks up commodities for a typed name once typing pauses, and holds the finds and whether their
 * list is open.
 */
import { signal } from '@preact/signals'
import type { CommodityModel } from '../../backend/records/commodity-model'
import { searchCommodities } from '../../backend/rest-client/commodities'
import { Loading } from '../../core/loading/loading'

const untilPause = 300

/** The commodities that a trader may mean while he types a name. */
export class CommoditySuggestions extends Loading<readonly CommodityModel[]> {
  readonly isOpen = signal(false)
  private text = ''
  private pause?: ReturnType<typeof setTimeout>

  constructor() {
    super([])
  }

  /**
   * Each call restarts the wait: keys at 0, 200 and 400 ms lead to one search at 700 ms. Blank
   * text just closes the list.
   */
  readonly suggest = (text: string) => {
    this.close()
    this.text = text.trim()
    if (this.text) this.pause = setTimeout(this.open, untilPause)
  }

  /**
   * Clears the finds of the previous text before the list shows.
   */
  private readonly open = () => {
    this.value.value = []
    this.isOpen.value = true
    return this.retry()
  }

  readonly retry = () =>
    this.ask(
      () => searchCommodities(this.text),
      (found) => {
        this.value.value = found
      },
    )

  readonly close = () => {
    clearTimeout(this.pause)
    this.isOpen.value = false
  }
}
