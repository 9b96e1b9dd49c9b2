import { after } from '../../core/after'

/** The mark stays for this long. */
const shortest = 2000
/** Slow services hold the trader up no longer than that. */
const longest = 5000
/** The app itself may have come late: its services have this long to answer all the same. */
const patience = 3000

/** When the trader first saw the mark: at the first start that was before this code was there. */
let shownAt = 0

/** Call it when the mark is shown again. */
export function restartSplashTime() {
  shownAt = performance.now()
}

export const untilMarkSeen = () => after(shownAt + shortest - performance.now())

/** Waits for what the start would like to have, and goes on without it when that takes too long. */
export const waitBehindMark = (work: Promise<unknown>) =>
  Promise.race([work, after(Math.max(shownAt + longest - performance.now(), patience))])
