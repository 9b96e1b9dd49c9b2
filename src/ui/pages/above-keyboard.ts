/** Less is left only on a phone held sideways: there the keyboard goes on covering the foot of the page. */
const leastRoom = 260
/** What a browser's own bars take is no keyboard. */
const leastKeyboard = 120

/**
 * Safari lays the keyboard over the app, and moves the window until the field is in sight. There the app takes the place
 * that is left to it, and whoever waits for a smaller window hears of it. Elsewhere the window itself becomes smaller.
 */
export function stayAboveKeyboard(app: HTMLElement) {
  const view = window.visualViewport
  if (!view) return
  const follow = () => {
    const { height, pageTop, scale } = view
    const isCovered =
      scale === 1 && height >= leastRoom && height < document.documentElement.clientHeight - leastKeyboard
    const wanted = isCovered ? `${height}px` : ''
    const isChanged = app.style.height !== wanted
    Object.assign(app.style, { height: wanted, top: isCovered ? `${pageTop}px` : '' })
    if (isChanged) dispatchEvent(new Event('resize'))
  }
  for (const change of ['resize', 'scroll']) view.addEventListener(change, follow)
}
