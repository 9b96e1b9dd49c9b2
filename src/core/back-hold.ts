import { signal } from '@preact/signals'
import { Happening } from './happening'

/** How much is under way that the trader must see the end of. Above zero, the back key does nothing. */
export const backHolds = signal(0)

/** Nobody is held for longer, however many requests he waits for. */
const patience = 20_000

/** Tells that the trader has been held for that long: whoever still has a request on its way gives it up. */
export const patienceLost = new Happening()

let limit: ReturnType<typeof setTimeout> | undefined
let isLost = false

/** True once `patienceLost` has been told, until all that held him has ended. Begin no further request then. */
export const isPatienceLost = () => isLost

function losePatience() {
  isLost = true
  patienceLost.emit()
}

/** Holds the back key during the work. Screens call `changeWithLoader` or `readWithLoader`, controllers a `Submit`. */
export async function holdBack<T>(work: Promise<T>): Promise<T> {
  if (backHolds.value++ === 0) limit = setTimeout(losePatience, patience)
  try {
    return await work
  } finally {
    if (--backHolds.value === 0) {
      clearTimeout(limit)
      isLost = false
    }
  }
}
