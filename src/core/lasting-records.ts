import { signal } from '@preact/signals'
import { AppPreferences } from './app-preferences'
import { isJsonMap, type JsonMap, parseJsonMap } from './json-readers'
import { SafeStore, unlessItHangs } from './safe-store'

/** All records as they were last written, each under its place. */
const safeCopies = new SafeStore('lastingRecords', 'copies')

/** The start waits no longer for them. */
const patience = 5000

/** When a copy was written. It lies beside the traders' ids, which are numbers. */
const timeOf = (copy: JsonMap) => Number(copy.writtenAt ?? 0)

/**
 * What the phone keeps through a restart and a logout, for each trader apart. Only for what his money or goods depend
 * on: make one for each kind of record, with a place of its own in the store. There are two copies. `localStorage` is
 * read at once; what was written there in the last minute is lost when the battery dies, and is in the safe copy then.
 */
class LastingRecords {
  /** What a full phone had no room for. */
  private unwritten: JsonMap | undefined
  /** Counts the changes, so that whoever draws a record draws it anew. */
  private readonly changes = signal(0)
  private isRestored = false
  private saving: Promise<unknown> = Promise.resolve()
  /** From then on the newer copy counts. */
  readonly restored: Promise<void>

  constructor(private readonly place: string) {
    // What is paid in one tab is known in the others.
    window.addEventListener('storage', ({ key }) => {
      if (key === null || key === place) this.changes.value++
    })
    this.restored = unlessItHangs(this.restore(), patience).then(() => {
      this.isRestored = true
    })
  }

  private readAll = () => this.unwritten ?? parseJsonMap(localStorage.getItem(this.place)) ?? {}

  private async restore() {
    const safe = (await safeCopies.ask('readonly', (copies) => copies.get(this.place))) ?? {}
    const all = this.readAll()
    if (timeOf(safe) > timeOf(all)) this.store(safe)
    else if (timeOf(safe) < timeOf(all)) this.save(all)
  }

  private store(all: JsonMap) {
    try {
      localStorage.setItem(this.place, JSON.stringify(all))
      this.unwritten = undefined
    } catch {
      this.unwritten = all
    }
    this.changes.value++
  }

  private save(all: JsonMap) {
    this.saving = safeCopies.ask('readwrite', (copies) => {
      const former = copies.get(this.place)
      former.onsuccess = () => {
        // Another window may have been quicker with what it has written later.
        if (timeOf(former.result ?? {}) <= timeOf(all)) copies.put(all, this.place)
      }
      return former
    })
  }

  readonly read = (traderId = AppPreferences.userId): JsonMap => {
    void this.changes.value
    const own = this.readAll()[traderId]
    return isJsonMap(own) ? own : {}
  }

  readonly write = (own: JsonMap, traderId = AppPreferences.userId) => {
    const former = this.readAll()
    // After an empty battery the phone's clock may stand years back.
    const all = { ...former, [traderId]: own, writtenAt: Math.max(Date.now(), timeOf(former) + 1) }
    this.store(all)
    this.save(all)
  }

  /** Wait for it before anything goes out: what was written until now outlasts the battery, unless the database hangs. */
  readonly untilSafe = () => unlessItHangs(this.saving)

  /** For what may have to be written during the start: it would make the older copy the newer one. */
  readonly whenRestored = (work: () => void) => (this.isRestored ? work() : void this.restored.then(work))
}

export const lastingRecords = {
  sentWishes: new LastingRecords('openWishes'),
  openedCheckouts: new LastingRecords('openedCheckouts'),
}

/** No page may open before it: nothing is written, settled or sent from the older copy. */
export const recordsRestored = Promise.all(Object.values(lastingRecords).map(({ restored }) => restored))
