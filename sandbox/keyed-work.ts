import type { MiddlewareHandler } from 'hono'
import { dayLength } from '../src/core/day-length'
import { deviceAsking, type Environment, type SandboxContext, traderAsking } from './environment'
import { kept } from './world/world'

const header = 'idempotency-key'
const lifetime = 30 * dayLength

interface Answer {
  at: number
  status: number
  headers: [string, string][]
  body: ArrayBuffer
}

/** By who asks and under which key. A failure leaves nothing to be remembered. */
const answers = kept(() => new Map<string, Promise<Answer | undefined>>())

const replay = ({ status, headers, body }: Answer) =>
  new Response(status === 204 ? null : body.slice(0), { status, headers })

async function work(c: SandboxContext, key: string, next: () => Promise<void>): Promise<Answer | undefined> {
  await next()
  c.res.headers.set(header, key)
  if (c.res.status >= 400) return undefined
  const { status, headers } = c.res
  return { at: Date.now(), status, headers: [...headers], body: await c.res.clone().arrayBuffer() }
}

/**
 * Does what a key stands for once. A second request under it waits for the first and gets its answer; what has failed is
 * tried anew.
 */
export const onceByKey: MiddlewareHandler<Environment> = async (c, next) => {
  const key = c.req.header(header)
  if (!key) return next()
  const held = answers(c.var.world)
  const name = `${traderAsking(c)?.id ?? deviceAsking(c)} ${key}`
  for (let earlier = held.get(name); earlier; earlier = held.get(name)) {
    const answer = await earlier
    if (answer && answer.at > Date.now() - lifetime) return replay(answer)
    if (held.get(name) === earlier) held.delete(name)
  }
  const answer = work(c, key, next)
  held.set(name, answer)
  await answer
}
