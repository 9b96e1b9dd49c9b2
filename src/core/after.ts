import { effect } from '@preact/signals'

/** `await after(500)` goes on half a second later. */
export const after = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

/** Goes on as soon as it is so; it is looked at again whenever a signal that it reads has changed. */
export const until = (isSo: () => boolean) =>
  new Promise<void>((resolve) => {
    const stop = effect(() => {
      if (!isSo()) return
      resolve()
      queueMicrotask(() => stop())
    })
  })
