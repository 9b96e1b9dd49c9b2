/**
 * Runs in the page. The phone's back button skips what a page has put into the history without a touch, and a
 * steered browser takes each look at the page for a touch. So touches are counted here, and `pressBack` skips by
 * the same rule as the button.
 */
export function imitateBackButton() {
  let hasBeenTouched = false
  let isTouchedSinceBack = false
  const skipped = new Set<string>()
  const { navigation } = window
  const onTouch = ({ isTrusted }: Event) => {
    if (!isTrusted) return
    hasBeenTouched = true
    isTouchedSinceBack = true
    skipped.clear()
  }
  for (const type of ['pointerdown', 'pointerup', 'keydown']) addEventListener(type, onTouch, true)
  Object.defineProperty(navigator, 'userActivation', {
    value: {
      get hasBeenActive() {
        return hasBeenTouched
      },
      get isActive() {
        return isTouchedSinceBack
      },
    },
  })
  const pushState = history.pushState.bind(history)
  history.pushState = (...entry) => {
    if (!isTouchedSinceBack) skipped.add(navigation.currentEntry!.key)
    pushState(...entry)
  }
  Object.assign(window, {
    pressBack() {
      const entries = navigation.entries()
      let steps = 1
      while (skipped.has(entries.at(navigation.currentEntry!.index - steps)?.key ?? '')) steps += 1
      isTouchedSinceBack = false
      history.go(-steps)
    },
  })
}
