import type { MiddlewareHandler } from 'hono'
import type { Environment } from './environment'
import { kept, type World } from './world/world'

/** The origin that answers name for pictures, papers and uploads; without one they name paths. */
export const addressOrigin = kept(() => ({ origin: '' }))

/** Also within an HTML text or a JSON text of the answer. */
const startOfPath = /"(?=\/(?:pages|services\/store)\/)/g

/** Answers as a back end does that knows where the world finds it. */
export const wholeAddresses: MiddlewareHandler<Environment> = async (c, next) => {
  await next()
  const { origin } = addressOrigin(c.var.world)
  if (!origin || !c.res.headers.get('content-type')?.includes('json')) return
  const text = await c.res.text()
  c.res = new Response(text.replace(startOfPath, `"${origin}`), c.res)
}

/** The text of a request, in which such addresses come back. */
export function withPaths(world: World, text: string) {
  const { origin } = addressOrigin(world)
  return origin ? text.replaceAll(`"${origin}/`, '"/') : text
}
