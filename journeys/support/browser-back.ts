/**
 * Runs in the page. The phone's back button skips what a page has put into the history without a touch, and a
 * steered browser takes each look at the page for a touch. So touches are counted here, and `pressBack` skips by
 * the same rule as the button. Like the button it goes to a watcher first, where the page has one.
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
    // A page that is opened beside this one may get its script twice.
    configurable: true,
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
  const watchers = new Set<CloseWatcher>()
  window.CloseWatcher = class extends CloseWatcher {
    constructor() {
      super()
      watchers.add(this)
      this.addEventListener('close', () => watchers.delete(this))
    }
    override destroy() {
      watchers.delete(this)
      super.destroy()
    }
  }
  Object.assign(window, {
    pressBack() {
      const watcher = [...watchers].at(-1)
      if (watcher) return watcher.requestClose()
      const entries = navigation.entries()
      let steps = 1
      while (skipped.has(entries.at(navigation.currentEntry!.index - steps)?.key ?? '')) steps += 1
      isTouchedSinceBack = false
      history.go(-steps)
      // Within a foreign page the app hears nothing of it.
      return new Promise<void>((arrived) => {
        addEventListener('popstate', () => arrived(), { once: true })
        setTimeout(arrived, 1000)
      })
    },
  })
}
