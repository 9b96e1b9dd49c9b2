interface Place {
  /** How many of our spare entries lie between the app's first entry and this one. */
  spares: number
}

/** As many presses of back can follow one another before the browser has answered the first. */
const enough = 5
const few = 2

/**
 * Chromium asks for one touch before all entries, and may answer several quick presses by one long step. Firefox skips
 * each entry on which nothing was touched: there every touch lays one, and a step is one press, however long.
 */
const countsEachPress = 'userAgentData' in navigator

const readPlace = (state: Partial<Place> | null) => state?.spares ?? 0

/**
 * Makes the phone's back key the app's own. The browser only tells us that it has gone back, so a few spare entries lie
 * at the end of its history, one for each press. It skips entries that were made without a touch: new ones are made
 * after a touch only, and otherwise the old ones are stepped on again. Before the very first touch there are none; a
 * trader whom a link has brought may press back then, and newer browsers hand that press to a watcher.
 */
export class BackKey {
  private place = readPlace(history.state)
  /** The last of the spare entries that lie there. */
  private last = this.place
  /** Where we are going by ourselves, so that the arrival isn't taken for a press. */
  private goal?: number | undefined
  private isTouched = false
  private hasBeenTouched = false
  private watcher?: CloseWatcher | undefined
  private isLeaving = false
  /** How long the history was when its end was ours. */
  private ownLength = history.length

  constructor(
    /** False on the last page, where back leaves the app. */
    private readonly isOurs: () => boolean,
    private readonly onPress: () => void,
  ) {
    addEventListener('popstate', this.onPopState)
    addEventListener('click', this.onTouch, true)
    // After a reload the app begins at its first page, and so must the history.
    this.prepare()
  }

  /** Has the next press come to us or, on the last page, leave the app. */
  prepare({ hasFrameClosed = false } = {}) {
    this.watch()
    if (!this.isOurs()) {
      if (this.place > 0) this.go(0)
      else if (this.isLeaving) this.leave()
      return
    }
    this.isLeaving = false
    // A closed frame leaves entries on which back would be dead: we get behind them.
    if (hasFrameClosed && this.place > 0 && history.length > this.ownLength) this.go(this.place - 1)
    else if (this.isTouched) this.addSpares()
    else if (this.place <= few && this.place < this.last) this.go(this.last)
  }

  private watch() {
    const isNeeded = !this.hasBeenTouched && this.isOurs() && 'CloseWatcher' in window
    if (isNeeded === Boolean(this.watcher)) return
    this.watcher?.destroy()
    this.watcher = isNeeded ? new CloseWatcher() : undefined
    this.watcher?.addEventListener('close', () => {
      this.watcher = undefined
      this.onPress()
      this.prepare()
    })
  }

  leaveApp() {
    this.isLeaving = true
    this.prepare()
  }

  private leave() {
    this.isLeaving = false
    history.back()
  }

  private addSpares() {
    this.isTouched = false
    if (this.place >= enough) return
    this.last = countsEachPress ? enough : this.place + 1
    while (this.place < this.last) history.pushState({ spares: ++this.place } satisfies Place, '')
    this.ownLength = history.length
    this.goal = undefined
  }

  private go(goal: number) {
    if (goal === this.goal) return
    const distance = goal - this.place
    // Frames put entries of their own between ours. A browser that names its entries steps over them.
    const { navigation } = window as Partial<Window & typeof globalThis>
    if (navigation) {
      const entry = navigation.entries()[(navigation.currentEntry?.index ?? 0) + distance]
      if (!entry) return
      const { committed, finished } = navigation.traverseTo(entry.key)
      void Promise.allSettled([committed, finished])
    } else history.go(distance)
    this.goal = goal
  }

  private readonly onTouch = () => {
    this.isTouched = true
    this.hasBeenTouched = true
    this.prepare()
  }

  private readonly onPopState = ({ state }: PopStateEvent) => {
    const place = readPlace(state)
    const isThere = place === this.goal
    // A press on our way forward counts from where we were going.
    const from = this.goal !== undefined && place >= this.place ? this.goal : this.place
    const steps = isThere ? 0 : Math.max(0, from - place)
    const presses = countsEachPress ? steps : Math.min(steps, 1)
    this.goal = undefined
    this.place = place
    if (presses > 0) this.isTouched = false
    for (let press = 0; press < presses; press++)
      if (this.isOurs()) this.onPress()
      else this.isLeaving = true
    this.prepare()
  }
}
