import type { MiddlewareHandler } from 'hono'
import { isJsonMap } from '../src/core/json-readers'
import { serviceAt } from './addresses'
import type { Environment } from './environment'

/** The same without these keys in the rows of its lists, at every depth. */
function leaveOut(sent: unknown, keys: readonly string[], isRow = false): unknown {
  if (Array.isArray(sent)) return sent.map((row) => leaveOut(row, keys, true))
  if (!isJsonMap(sent)) return sent
  const left = Object.entries(sent).filter(([key]) => !isRow || !keys.includes(key))
  return Object.fromEntries(left.map(([key, value]) => [key, leaveOut(value, keys)]))
}

/** Answers as a REST service does whose lists don't name everything. */
export const withLess =
  (keys: readonly string[]): MiddlewareHandler<Environment> =>
  async (c, next) => {
    await next()
    const isGraph = serviceAt(new URL(c.req.url).pathname)?.service === 'GRAPHQL'
    if (isGraph || !c.res.headers.get('content-type')?.includes('json')) return
    c.res = new Response(JSON.stringify(leaveOut(await c.res.json(), keys)), c.res)
  }
