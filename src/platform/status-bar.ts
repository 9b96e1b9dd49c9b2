const findColor = () => document.querySelector<HTMLMetaElement>('meta[name="theme-color"]')

const usualColor = findColor()?.content ?? ''

/** Colours the phone's status bar above an installed app. Without a colour it looks as usual. */
export function colorStatusBar(color = usualColor) {
  const bar = findColor()
  if (bar) bar.content = color
}
