import type { Http2Bindings, HttpBindings } from '@hono/node-server'
import type { Context } from 'hono'
import type { Traffic } from './traffic'
import type { World } from './world/world'

/** What every handler of the sandbox finds in its context. */
export interface Environment {
  /** Absent when a test calls the sandbox without a port. */
  Bindings: Partial<HttpBindings | Http2Bindings>
  Variables: {
    world: World
    traffic: Traffic
    /** Puts everything back as it was after the start. */
    startAnew: () => void
    /** To be called when the answer really goes out. */
    handOver?: () => void
  }
}

export type SandboxContext = Context<Environment>

const tokenOf = (c: SandboxContext) => /^Token (.+)$/.exec(c.req.header('authorization') ?? '')?.[1]

export const hasToken = (c: SandboxContext) => tokenOf(c) !== undefined
export const traderAsking = (c: SandboxContext) => c.var.world.traderWithToken(tokenOf(c) ?? '')

/** A header that was percent-encoded because it doesn't fit into one. */
function decoded(value: string) {
  try {
    return decodeURIComponent(value)
  } catch {
    return value
  }
}

export const deviceAsking = (c: SandboxContext) => decoded(c.req.header('device-id') ?? '')
