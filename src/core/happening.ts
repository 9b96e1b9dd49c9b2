type Listener<T> = (event: T) => void

/** Something that happens (paid, saved, failed): heard once by whoever listens at that moment. */
export class Happening<T = void> {
  private readonly listeners = new Set<Listener<T>>()

  /** Returns the way to stop listening. */
  readonly listen = (listener: Listener<T>) => {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  readonly emit = (event: T) => {
    for (const listener of [...this.listeners]) listener(event)
  }
}
