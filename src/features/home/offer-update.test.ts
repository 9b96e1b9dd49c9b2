import { h } from 'preact'
import { beforeEach, expect, test, vi } from 'vitest'
import { readDashBoardConfigModel } from '../../backend/records/dash-board-config-model'
import { AppSecretConfig } from '../../core/app-secret-config'
import { holdBack } from '../../core/back-hold'
import { renewStartPrompts } from '../../core/start-prompts'
import { pageStack } from '../../navigation/page-stack'
import { offerUpdate } from './offer-update'

const shown = vi.hoisted(() => [] as string[])
const store = vi.hoisted(() => ({ hasUpdate: true }))

vi.mock('../../navigation/update-intents', () => ({
  normalUpdateDialogIntent: () => shown.push('offered'),
  forceUpdateDialogIntent: () => shown.push('forced'),
}))
vi.mock('../../platform/app-update', () => ({
  checkForUpdate: async () => store.hasUpdate,
  launchFlexibleAppUpdate: () => shown.push('flexible'),
}))

beforeEach(() => {
  AppSecretConfig.values.versionCode = 10
  renewStartPrompts()
  shown.length = 0
  store.hasUpdate = true
})

const fromStore = (update_type: number) => ({ disable_in_app_update: false, update_type })

test.each([
  ['a version that must be had', { force_android_version: 12, android_version: 11 }, ['forced', 'forced']],
  ['a newer version', { android_version: 11 }, ['offered']],
  ['the version that is installed', { force_android_version: 10, android_version: 10 }, []],
  ['the store, while the trader works on', fromStore(1), ['flexible']],
  ['the store, as an offer', fromStore(2), ['offered']],
  ['the store, as a must', fromStore(3), ['forced', 'forced']],
  ['the store, at once', fromStore(4), ['offered']],
  ['the store, in no way', fromStore(0), []],
])('announces %s, once in a run unless it must be had', async (_, config, expected) => {
  for (let start = 0; start < 2; start++) await offerUpdate(readDashBoardConfigModel(config))
  expect(shown).toEqual(expected)
})

test('announces nothing that the store does not have', async () => {
  store.hasUpdate = false
  expect(await offerUpdate(readDashBoardConfigModel(fromStore(3)))).toBe(false)
  expect(shown).toEqual([])
})

test('comes over nothing that the trader fills in or sends', async () => {
  pageStack.openAlone(h('p', null))
  const flow = pageStack.open(h('p', null))
  let sent = () => {}
  const sending = holdBack(new Promise<void>((resolve) => (sent = resolve)))
  const offer = offerUpdate(readDashBoardConfigModel(fromStore(3)))
  await new Promise((later) => setTimeout(later))
  flow.close()
  expect(shown).toEqual([])
  sent()
  await sending
  expect(await offer).toBe(true)
  expect(shown).toEqual(['forced'])
})
