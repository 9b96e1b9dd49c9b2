import { signal } from '@preact/signals'

/** While this is above zero, something is under way that a press of back must not hide. */
export const backHolds = signal(0)

export async function holdBack<T>(work: Promise<T>): Promise<T> {
  backHolds.value++
  try {
    return await work
  } finally {
    backHolds.value--
  }
}
