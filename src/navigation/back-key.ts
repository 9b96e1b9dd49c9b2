interface Place {
  /** How many of our spare entries lie between the app's first entry and this one. */
  spares: number
}

/** So many presses of back may come before the browser has answered the first: each needs a spare entry. */
const enough = 5
const few = 2

/**
 * In Chromium one touch is enough to lay all spare entries, and several quick presses may arrive as one long step.
 * Firefox skips each entry on which nothing was touched: there every touch lays one, and a step is one press, however
 * long.
 */
const countsEachPress = 'userAgentData' in navigator

/** The entries by name, to step over those of frames. Only in Chromium: Firefox's list may lack the last. */
const entries = countsEachPress ? (window as Partial<Pick<Window, 'navigation'>>).navigation : undefined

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
  /** How long the history was when each of our entries was its last. Frames have added what else lies between them. */
  private readonly ends = Array.from({ length: this.place + 1 }, (_, place) => history.length - this.place + place)
  private isLeavingFrames = false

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

  /** Sees to it that the next press comes to us or, on the last page, leaves the app. */
  prepare({ hasFrameClosed = false } = {}) {
    this.watch()
    if (this.isLeavingFrames) return
    if (hasFrameClosed && !entries) return this.leaveFrames()
    if (!this.isOurs()) {
      if (this.place > 0) this.go(0)
      else if (this.isLeaving) this.leave()
      return
    }
    this.isLeaving = false
    // A closed frame leaves entries on which back would be dead: we get behind them.
    if (hasFrameClosed && this.place > 0 && history.length > this.ends[this.last]!) this.go(this.place - 1)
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
    while (this.place < this.last) {
      history.pushState({ spares: ++this.place } satisfies Place, '')
      this.ends[this.place] = history.length
    }
    this.goal = undefined
  }

  /** Gets behind the entries of a closed frame where entries have no names. All from the frame's first on are lost. */
  private leaveFrames() {
    // He may have gone back within the frame, and nobody tells how far. An entry that is added now is the last.
    history.pushState(history.state, '')
    const ends = [...this.ends.slice(0, this.place + 1), history.length]
    const framed = ends.findIndex((end, place) => ends[place + 1]! - end > 1)
    this.last = framed < 0 ? this.place : framed
    this.goal = framed < 0 ? this.place : Math.max(framed - 1, 0)
    this.isLeavingFrames = true
    history.go(Math.min(ends[this.goal]! - history.length, -1))
  }

  private go(goal: number) {
    if (goal === this.goal) return
    const distance = goal - this.place
    if (entries) {
      const entry = entries.entries()[(entries.currentEntry?.index ?? 0) + distance]
      if (!entry) return
      const { committed, finished } = entries.traverseTo(entry.key)
      void Promise.allSettled([committed, finished])
    } else history.go(distance)
    this.goal = goal
  }

  private readonly onTouch = () => {
    this.isLeavingFrames = false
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
    this.isLeavingFrames = false
    this.place = place
    if (presses > 0) this.isTouched = false
    for (let press = 0; press < presses; press++)
      if (this.isOurs()) this.onPress()
      else this.isLeaving = true
    this.prepare()
  }
}
