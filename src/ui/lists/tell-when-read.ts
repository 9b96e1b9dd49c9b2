import { effect } from '@preact/signals'
import type { Loading } from '../../core/loading/loading'
import { pageStack } from '../../navigation/page-stack'

/** He can have read a row, or noticed it, when it has stood so long in his window. */
const timeToRead = 500

const tenths = Array.from({ length: 11 }, (_, count) => count / 10)

/** Half of it has to be there, or half a window of one that is higher than that. */
function watch(row: Element, tell: () => void) {
  let reading: ReturnType<typeof setTimeout> | undefined
  const stopReading = () => {
    clearTimeout(reading)
    reading = undefined
  }
  const observer = new IntersectionObserver(
    (entries) => {
      const { isIntersecting, boundingClientRect, intersectionRect } = entries.at(-1)!
      // A row far away, which the browser hasn't laid out, has no height: half of that would always be there.
      const isThere = isIntersecting && intersectionRect.height >= Math.min(boundingClientRect.height, innerHeight) / 2
      if (isThere) reading ??= setTimeout(tell, timeToRead)
      else stopReading()
    },
    { threshold: tenths },
  )
  observer.observe(row)
  return () => {
    observer.disconnect()
    stopReading()
  }
}

/**
 * The `ref` of an element around a row, which needs no box of its own: what the trader learns from that row counts once
 * he has read it. As long as he learns nothing from it, nobody watches it.
 */
export const tellWhenRead = (source: Loading<unknown>, id: string | number) => (place: Element | null) =>
  place
    ? effect(() => {
        const news = source.rowsToRead.value.filter(([rowId]) => rowId === id)
        const row = place.firstElementChild
        if (!row || news.length === 0 || !source.isInSight.value) return
        // A dialog or sheet hides half of the list, and he reads that instead.
        if (pageStack.pages.value.at(-1) !== pageStack.front) return
        return watch(row, () => {
          for (const [, learn] of news) learn()
        })
      })
    : undefined
