import { signal } from '@preact/signals'
import { Happening } from './happening'

/** While this is above zero, something is under way that a press of back must not hide. */
export const backHolds = signal(0)

/** Nobody is held for longer, however many requests he waits for. */
const patience = 20_000

/** The trader has been held for as long as can be asked of him: what is still on its way is given up. */
export const patienceLost = new Happening()

let limit: ReturnType<typeof setTimeout> | undefined
let isLost = false

/** From then on until he is let go, no further request is begun for him. */
export const isPatienceLost = () => isLost

function losePatience() {
  isLost = true
  patienceLost.emit()
}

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
