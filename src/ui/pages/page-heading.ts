/** Those of other tabs are out of sight. */
const findHeading = (place: Element) =>
  [...place.querySelectorAll('h1')].find((heading) => !heading.closest('[hidden]'))

/** A screen reader begins at the heading, unless something on the page in front has been given the focus already. */
export function tellHeading(place: Element | null) {
  const heading = place && findHeading(place)
  const frame = heading?.closest('[data-front]')
  const { activeElement } = document
  if (!heading || frame?.matches('[data-front=false]')) return
  // What lies on another tab loses the focus only with the next picture.
  if (frame !== activeElement && frame?.contains(activeElement) && !activeElement?.closest('[hidden]')) return
  heading.tabIndex = -1
  heading.focus({ preventScroll: true })
}

/** The same for a new screen. Some titles come with the data. Returns the way to stop waiting for one. */
export function tellNewHeading(screen: Element) {
  const title = new MutationObserver(() => {
    if (!findHeading(screen)) return
    title.disconnect()
    tellHeading(screen)
  })
  if (findHeading(screen)) tellHeading(screen)
  else {
    title.observe(screen, { childList: true })
    const bar = screen.querySelector('header')
    if (bar) title.observe(bar, { childList: true, subtree: true })
  }
  return () => title.disconnect()
}
