import { signal } from '@preact/signals'
import { AppPreferences } from './app-preferences'
import { isJsonMap, type JsonMap, parseJsonMap } from './json-readers'

/**
 * What the phone keeps through a restart and a logout, for each trader apart. Only for what his money or goods depend
 * on: make one for each kind of record, with a place of its own in the store.
 */
export class LastingRecords {
  /** What a full phone had no room for. */
  private unwritten: JsonMap | undefined
  /** Counts the changes, so that whoever draws a record draws it anew. */
  private readonly changes = signal(0)

  constructor(private readonly place: string) {
    // What is paid in one tab is known in the others.
    window.addEventListener('storage', ({ key }) => {
      if (key === null || key === place) this.changes.value++
    })
  }

  private readAll = () => this.unwritten ?? parseJsonMap(localStorage.getItem(this.place)) ?? {}

  readonly read = (traderId = AppPreferences.userId): JsonMap => {
    void this.changes.value
    const own = this.readAll()[traderId]
    return isJsonMap(own) ? own : {}
  }

  readonly write = (own: JsonMap, traderId = AppPreferences.userId) => {
    const all = { ...this.readAll(), [traderId]: own }
    try {
      localStorage.setItem(this.place, JSON.stringify(all))
      this.unwritten = undefined
    } catch {
      this.unwritten = all
    }
    this.changes.value++
  }
}
