/*
 * Fetches the remote settings twice, first with an answer and then with a 502, and expects the
 * same notice and preferences both times.
 */
import { expect, it, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { fetchRemoteConfig, maintenanceNotice } from './remote-config'

it('takes each value on its own, and keeps the settings when nobody answers', async () => {
  const answers = [
    Response.json({
      app_maintenance: '{"active":"True"}',
      use_network_cache_images: 1,
      refer_via_whatsapp: 'True',
    }),
    new Response('Bad gateway', { status: 502 }),
  ]
  vi.stubGlobal('fetch', async () => answers.shift())
  for (const isAnswered of [true, false]) {
    expect(await fetchRemoteConfig()).toBe(isAnswered)
    expect(maintenanceNotice.value).toEqual({ active: 'True' })
    // `1` and `'True'` both count as true, and the keys that the answer leaves out get their
    // defaults, true for `dsFeedFilterAB`.
    expect(AppPreferences).toMatchObject({
      useNetworkCacheImages: true,
      referViaWhatsApp: 'true',
      remindViaWhatsApp: 'false',
      dsFeedFilterAB: true,
    })
  }
})
