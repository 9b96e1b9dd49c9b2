/**
 * Runs in the page. Whatever takes seconds there (a message that stands, the patience for an answer) takes 45 longer, unless
 * the journey passes its time: nothing is gone before it was read, however busy the machine is. What ends with the third
 * of several tries still comes by itself before a journey gives up.
 */
export function stretchLongWaits() {
  const long = 2000
  const { setTimeout, clearTimeout } = window
  // These end by the browser's own clock: no journey can pass them.
  const { timeout } = AbortSignal
  AbortSignal.timeout = (delay) => timeout.call(AbortSignal, delay < long ? delay : delay + 45_000)
  const waits = new Map<number, { end: number; act: () => void }>()
  let passed = 0
  Object.assign(window, {
    setTimeout(act: (...given: unknown[]) => void, delay = 0, ...given: unknown[]) {
      if (delay < long) return setTimeout(act, delay, ...given)
      const id = setTimeout(() => end(id), delay + 45_000)
      waits.set(id, { end: passed + delay, act: () => act(...given) })
      return id
    },
    clearTimeout(id?: number) {
      waits.delete(id!)
      clearTimeout(id)
    },
    passLongWaits(time: number) {
      passed += time
      const over = [...waits].filter(([, wait]) => wait.end <= passed).sort(([, one], [, other]) => one.end - other.end)
      for (const [id] of over) queueMicrotask(() => end(id))
    },
  })
  function end(id: number) {
    const wait = waits.get(id)
    window.clearTimeout(id)
    wait?.act()
  }
}
