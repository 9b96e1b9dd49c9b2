import { afterEach, expect, it, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import {
  checkForUpdate,
  completeFlexibleUpdate,
  launchFlexibleAppUpdate,
  tellInstalledUpdate,
  updateNews,
} from './app-update'
import { waitingUpdate } from './service-worker'

/** A phone on which a newer version is just arriving. */
function phone(controller: object | null) {
  const worker = Object.assign(new EventTarget(), {
    controller,
    getRegistration: async () => ({ update: async () => undefined, installing: {} }),
  })
  vi.stubGlobal('navigator', { serviceWorker: worker })
  return worker
}

afterEach(() => {
  vi.unstubAllGlobals()
  waitingUpdate.value = undefined
})

it('takes the first version that the phone keeps for no update', async () => {
  phone(null)
  expect(await checkForUpdate()).toBe(false)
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
  tellInstalledUpdate()
  expect(news).toEqual(['toast_in_app_downloaded_text', 'toast_in_app_installing_started_text'])

  worker.dispatchEvent(new Event('controllerchange'))
  tellInstalledUpdate()
  tellInstalledUpdate()
  expect(news.slice(2)).toEqual(['toast_in_app_installed_text'])
  stop()
})
