/** What scrolls up and down with an element on it. */
export function findScroller(element: Element | null): HTMLElement | null {
  let part = element?.parentElement ?? null
  while (part && !/auto|scroll/.test(getComputedStyle(part).overflowY)) part = part.parentElement
  return part
}
