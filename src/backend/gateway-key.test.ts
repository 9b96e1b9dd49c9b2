/*
 * Checks how requests get their gateway key, from the stored token through decryption to the
 * header, with `fetch` replaced by a server that hands out a good token. Order requests go out
 * without a key when none can be read, while GraphQL requests wait for one. The module remembers
 * across tests that it has reported a bad key.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig } from '../core/app-secret-config'
import { queryResult } from './graphql-client'
import { getOrderDetail } from './rest-client/orders'

// The published example of the cipher: "hello", signed in 1985.
AppSecretConfig.values.apiKeyCipherKey = 'cw_0x689RpI-jtRR7oE8h_eQsKImvJapLeSbXpwF4e4='
const hello = 'gAAAAAAdwJ6wAAECAwQFBgcICQoLDA0ODy021cpGVWKZ_eEwCGM4BLLF_5CV9dOPmrhuVUPgJobwOz7JcbmrR64jVmpU4IwqDA=='

const server = vi.fn(async (url: string, _: { headers: Record<string, string> }) => {
  const isConfig = url.includes('/account/app/config')
  return new Response(
    JSON.stringify({ response_code: 80, data: isConfig ? { app_gateway_api_key: hello } : { order_id: '7' } }),
  )
})
vi.stubGlobal('fetch', server)

beforeEach(() => void server.mockClear())

/** Which addresses were asked, each with the key that went there. */
const sent = () =>
  server.mock.calls.map(([url, { headers }]) => [url.replace(/\?.*/, ''), headers.api_key ?? headers['x-api-key']])

const configPath = '/services/app/account/app/config'
const orderPath = '/services/app/order/details/7'
const graphPath = '/services/graphql'

test('an unreadable gateway key is left out, and a new one asked for once', async () => {
  // The changed letter leaves the version byte alone but no longer fits the signature, so
  // `decryptKey` gives "".
  AppPreferences.appGatewayApiKey = hello.replace('gAAA', 'gAAB')
  expect(await getOrderDetail(7)).toMatchObject({ status: 'done' })
  // The order doesn't wait for the new key, hence the wait here and the sorting below.
  await vi.waitFor(() => expect(AppPreferences.appGatewayApiKey).toBe(hello))
  expect(sent().sort()).toEqual([
    [configPath, undefined],
    [orderPath, undefined],
  ])

  server.mockClear()
  await getOrderDetail(7)
  await queryResult('query { x }')
  expect(sent()).toEqual([
    [orderPath, 'hello'],
    [graphPath, 'hello'],
  ])

  server.mockClear()
  // Unreadable again, but `isTold` is still set, so `giveUp` emits nothing and no configuration
  // request follows.
  AppPreferences.appGatewayApiKey = 'no token at all'
  await getOrderDetail(7)
  await getOrderDetail(7)
  expect(sent()).toEqual([
    [orderPath, undefined],
    [orderPath, undefined],
  ])
})

test('just after a sign-in, what needs the key waits for it', async () => {
  AppPreferences.appGatewayApiKey = ''
  // Both find no key at the same time, yet they must share one configuration request.
  await Promise.all([queryResult('query { x }'), queryResult('query { y }')])
  expect(sent()).toEqual([
    [configPath, undefined],
    [graphPath, 'hello'],
    [graphPath, 'hello'],
  ])
})
