/*
 * Stands in for the browser's service worker, and sets `waitingUpdate` by hand where a new version
 * has arrived in full. Fake timers run through the waiting times of the update code, which
 * therefore has to be called after they are switched on. Each test leaves the signal empty and the
 * globals restored for the next.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { after } from '../core/after'
import { AppPreferences } from '../core/app-preferences'
import {
  checkForUpdate,
  completeFlexibleUpdate,
  installNewestVersion,
  launchFlexibleAppUpdate,
  replaceVersion,
  tellInstalledUpdate,
  updateNews,
} from './app-update'
import { waitingUpdate } from './service-worker'

/** A phone on which a newer version is just arriving. */
function phone(controller: object | null) {
  // A real event target, so that the `controllerchange` listener added by `install` can be set
  // off.
  const worker = Object.assign(new EventTarget(), {
    controller,
    // An `installing` entry is enough for the search to find an update, before `waitingUpdate` is
    // set.
    getRegistration: async () => ({ update: async () => undefined, installing: {} }),
  })
  vi.stubGlobal('navigator', { serviceWorker: worker })
  return worker
}

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  waitingUpdate.value = undefined
})

it('takes the first version that the phone keeps for no update', async () => {
  // Without a controller the answer is false even though a version is being installed.
  phone(null)
  expect(await checkForUpdate()).toBe(false)
})

// The limit is 20 seconds: 15 are in time, 25 are not, and the late arrival must not set off the
// install.
it.each([
  ['lies on the phone', 0, true],
  ['is there in a while', 15_000, true],
  ['takes too long', 25_000, false],
])('installs a newer version that %s, and restarts nobody later', async (_, arrival, isInstalled) => {
  vi.useFakeTimers()
  phone({})
  const install = vi.fn()
  setTimeout(() => (waitingUpdate.value = install), arrival)
  const installation = installNewestVersion()
  // Long enough for the latest arrival, and for the 2 seconds that follow an install at 15.
  await vi.advanceTimersByTimeAsync(30_000)
  expect([await installation, install.mock.calls.length]).toEqual([isInstalled, isInstalled ? 1 : 0])
})

it('a version whose files are gone starts anew once, and not before that suits the trader', async () => {
  vi.useFakeTimers()
  // With no controller, `replaceVersion` restarts straight away instead of looking for a version
  // on the phone.
  phone(null)
  const reload = vi.spyOn(location, 'reload').mockImplementation(() => {})
  const isQuiet = after(60_000)
  // Not awaited, as it can't end before the clock below is moved.
  void replaceVersion(() => isQuiet)
  await vi.advanceTimersByTimeAsync(59_000)
  expect(reload).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(5000)
  expect(reload).toHaveBeenCalledOnce()
  // The quiet time is over by now, so only the mark in the session storage prevents a second
  // restart.
  await replaceVersion(() => isQuiet)
  expect(reload).toHaveBeenCalledOnce()
})

it('tells of an update when it has come, and that it is installed only after the restart', async () => {
  const worker = phone({})
  const news: string[] = []
  const stop = updateNews.listen((key) => news.push(key))
  AppPreferences.isInAppUpdateDisable = false

  const fetched = launchFlexibleAppUpdate()
  await Promise.resolve()
  expect(news).toEqual([])
  const install = vi.fn()
  waitingUpdate.value = install
  await fetched
  completeFlexibleUpdate()
  expect(install).toHaveBeenCalledOnce()
  // Tells nothing yet: the mark is written only when the new version takes control.
  tellInstalledUpdate()
  expect(news).toEqual(['toast_in_app_downloaded_text', 'toast_in_app_installing_started_text'])

  worker.dispatchEvent(new Event('controllerchange'))
  tellInstalledUpdate()
  // The first call has removed the mark, so the second stays silent.
  tellInstalledUpdate()
  expect(news.slice(2)).toEqual(['toast_in_app_installed_text'])
  stop()
})
