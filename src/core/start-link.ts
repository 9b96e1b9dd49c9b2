/** The whole link that opened the app, for whoever needs more of it than its screen. */
export const startLink = location.href

// It may hold a one-time code, so it doesn't stay in the address or the history.
if (location.search) history.replaceState(history.state, '', location.pathname)

let isNew = true

/** The link once, so that a second start in the same window doesn't follow it again. */
export function takeStartLink(): string | undefined {
  const link = isNew ? startLink : undefined
  isNew = false
  return link
}
