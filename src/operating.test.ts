/*
 * Holds docs/operating.md against the running code. Regular expressions cut the names and the
 * example out of the guide. What the app really does is recorded through a stubbed `fetch` and,
 * for the settings readers, through a proxy that notes each key looked up. Lists of names are
 * sorted on both sides, so their order in the guide is free, but a name that is missing,
 * superfluous or given twice fails the test.
 */
import { readFileSync } from 'node:fs'
import { expect, test, vi } from 'vitest'
import { fernetToken } from '../sandbox/fernet'
import { consent } from './backend/envelopes'
import { queryResult } from './backend/graphql-client'
import { readDashBoardConfigModel } from './backend/records/dash-board-config-model'
import { readGlobalConfigDataModel } from './backend/records/global-config-data-model'
import { post } from './backend/rest'
import { AppPreferences } from './core/app-preferences'
import { AppSecretConfig } from './core/app-secret-config'
import type { JsonMap } from './core/json-readers'
import { linkedScreens } from './navigation/linked-screens'
import { fetchRemoteConfig, maintenanceNotice } from './platform/remote-config'

const guide = readFileSync('docs/operating.md', 'utf8')

test('the operator reads of each screen that a message can name', () => {
  // Skips the heading row and the ruler below it, then takes the rows up to the first blank line,
  // so the table has to end with one.
  const [, table = ''] = /\| Screen .*?\n\|.*?\n(.*?)\n\n/s.exec(guide) ?? []
  // A row begins with a bar, so index 1 is its first cell; a cell may name several screens, each
  // in backticks.
  const named = table.split('\n').flatMap((row) => row.split('|')[1]?.match(/(?<=`)\w+(?=`)/g) ?? [])
  // These open nothing any more.
  const all = Object.keys(linkedScreens).filter((name) => !name.startsWith('onboarding_'))
  expect(named.sort()).toEqual(all.sort())
})

test('and of each header that a back end on another origin must allow', async () => {
  // One set for both requests below: a header counts even if only one of them sends it.
  const sent = new Set<string>()
  vi.stubGlobal('fetch', async (_: string, { headers }: { headers: Record<string, string> }) => {
    for (const name of Object.keys(headers)) sent.add(name)
    return Response.json({})
  })
  Object.assign(AppPreferences, {
    apiToken: 'token',
    appGatewayApiKey: fernetToken('key', AppSecretConfig.values.apiKeyCipherKey),
  })
  await post('APP', '/order', consent)({})
  await queryResult('query { orders }')
  const [, list = ''] = /```\n(accept, .*?)```/s.exec(guide) ?? []
  // Splitting at a comma with any white space after it lets the guide wrap the list over several
  // lines.
  expect(list.trim().split(/,\s+/).sort()).toEqual([...sent].sort())
})

test('a maintenance notice that is written as the guide has it closes the app', async () => {
  // The example is found only while `app_maintenance` is its first key.
  const [, example = ''] = /```json\n(\{\s*"app_maintenance".*?)```/s.exec(guide) ?? []
  vi.stubGlobal('fetch', async () => new Response(example))
  await fetchRemoteConfig()
  expect(maintenanceNotice.value).toMatchObject({ data: expect.stringContaining('back at 6'), button_action: 'retry' })
})

/** Every key that a reader looks for in what the app is sent, also in the objects within. */
async function findKeys(read: (sent: JsonMap) => unknown) {
  const keys = new Set<string>()
  const sent: JsonMap = new Proxy(
    {},
    {
      // A key is noted when a reader asks for an own property, as `Object.hasOwn` does; a plain
      // read isn't noted. The descriptor must be configurable, since a proxy may not report a
      // fixed property that its target lacks.
      getOwnPropertyDescriptor: (_, key) => {
        keys.add(String(key))
        return { configurable: true }
      },
      // Each value is the same proxy again, so keys of nested objects land in the one flat set.
      // Its `then` is no function, so a promise hands it on as a plain value.
      get: () => sent,
    },
  )
  await read(sent)
  return [...keys].sort()
}

function fetchSettings(sent: JsonMap) {
  vi.stubGlobal('fetch', async () => ({ ok: true, json: async () => sent }))
  return fetchRemoteConfig()
}

test.each([
  ["The trader's configuration", readDashBoardConfigModel],
  ['Before the sign-in', readGlobalConfigDataModel],
  ['The remote settings', fetchSettings],
])('%s: each key that the app reads is explained, or said to be without effect', async (title, read) => {
  const part = guide.split('\n### ').find((text) => text.startsWith(title))
  // Takes the first cell of each row, or the whole line on keys without effect; backticked words
  // in other cells don't count.
  const places = part?.match(/^(\| [^|]+|Read, but without effect: .*)/gm)
  const named = places?.join().match(/(?<=`)\w+(?=`)/g)
  expect(named?.sort()).toEqual(await findKeys(read))
})
