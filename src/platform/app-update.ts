import { after } from '../core/after'
import { AppPreferences } from '../core/app-preferences'
import { Happening } from '../core/happening'
import { launchMarketPlace } from './launchers'
import { getRunningScript, restart, waitingUpdate } from './service-worker'

type News =
  | 'in_app_update_title'
  | 'toast_in_app_downloaded_text'
  | 'toast_in_app_installing_started_text'
  | 'toast_in_app_installed_text'

/** What becomes of an update, by the key of the text that says so. The root shows it to the trader. */
export const updateNews = new Happening<News>()

const searchPatience = 10_000

/** Whether a newer version lies ready or is on its way to the phone. */
async function findUpdate(): Promise<boolean> {
  if (waitingUpdate.peek()) return true
  try {
    // The very first version that the phone keeps is no update.
    if (!navigator.serviceWorker.controller) return false
    const registration = await navigator.serviceWorker.getRegistration()
    await Promise.race([registration?.update(), after(searchPatience)])
    return Boolean(registration?.installing ?? registration?.waiting)
  } catch {
    return false
  }
}

/** The step that installs the newer version, once the phone has all of it. */
function downloadedUpdate(): Promise<() => void> {
  let stop = () => {}
  return new Promise<() => void>((resolve) => {
    stop = waitingUpdate.subscribe((install) => {
      if (install) resolve(install)
    })
  }).finally(() => stop())
}

export async function checkForUpdate(): Promise<boolean> {
  const isThere = await findUpdate()
  if (isThere) updateNews.emit('in_app_update_title')
  return isThere
}

/** Fetches the newer version while the trader works on; `completeFlexibleUpdate` installs it. */
export async function launchFlexibleAppUpdate() {
  if (AppPreferences.isInAppUpdateDisable) return launchMarketPlace()
  if (!(await findUpdate())) return
  await downloadedUpdate()
  updateNews.emit('toast_in_app_downloaded_text')
}

const installPatience = 20_000
const untilRestart = 2000

/** The step that installs the newest version; nothing when there is none, or when it takes too long to come. */
async function fetchNewestVersion() {
  const tooLong = after(installPatience)
  return (await findUpdate()) ? await Promise.race([downloadedUpdate(), tooLong]) : undefined
}

/**
 * Installs the newer version that lies on the phone, else the one that is found now. False when there is none, or when
 * it takes too long to come: nothing restarts the app later, when the trader is at work again.
 */
export async function installNewestVersion(): Promise<boolean> {
  const update = await fetchNewestVersion()
  if (!update) return false
  install(update)
  await after(untilRestart)
  return true
}

const replacedMark = 'versionReplaced'

/**
 * For a version of which files are gone from the server: starts the newer one as soon as `prepare` has ended. Comes to
 * its end when there is none, or when the app has started anew already and is still the same.
 */
export async function replaceVersion(prepare: () => Promise<unknown>) {
  const running = getRunningScript() ?? ''
  if (sessionStorage.getItem(replacedMark) === running) return
  // Where the phone keeps no version, each start gets the newest.
  const update = navigator.serviceWorker?.controller ? await fetchNewestVersion() : restart
  if (!update) return
  await prepare()
  sessionStorage.setItem(replacedMark, running)
  install(update)
  await after(untilRestart)
}

export function completeFlexibleUpdate() {
  updateNews.emit('toast_in_app_installing_started_text')
  const update = waitingUpdate.peek()
  if (update) install(update)
}

/** The page starts anew with the new version: only then can the trader be told. */
const installedMark = 'updateInstalled'

function install(update: () => void) {
  const mark = () => sessionStorage.setItem(installedMark, 'yes')
  navigator.serviceWorker?.addEventListener('controllerchange', mark, { once: true })
  update()
}

/** Once the first page stands: says so when the app has just been renewed. */
export function tellInstalledUpdate() {
  if (!sessionStorage.getItem(installedMark)) return
  sessionStorage.removeItem(installedMark)
  updateNews.emit('toast_in_app_installed_text')
}
