import { Hono, type MiddlewareHandler } from 'hono'
import { compress } from 'hono/compress'
import { HTTPException } from 'hono/http-exception'
import { backEnd } from './back-end'
import { gateway } from './checkout'
import type { Environment } from './environment'
import { onceByKey } from './keyed-work'
import { withLess } from './left-out'
import { objectStore } from './object-store'
import { pages } from './pages'
import { providers } from './providers'
import { refused } from './service'
import { steering } from './steering'
import { Traffic } from './traffic'
import { wholeAddresses } from './whole-addresses'
import { World } from './world/world'

interface Options {
  /** Where one-time codes are shown. */
  print?: (line: string) => void
  /** Answers to everything that is no service: the built app. */
  app?: MiddlewareHandler<Environment>
  /** A back end that has never heard of an `Idempotency-Key`. */
  ignoresKeys?: boolean
  /** What the rows of its REST lists don't name, such as "payment_id". */
  leavesOut?: readonly string[]
}

/** The operator's back end and the outside providers, as far as the app can tell. */
export function createSandbox({ print, app, ignoresKeys, leavesOut }: Options = {}) {
  const traffic = new Traffic()
  let world = new World(print)

  const startAnew = () => {
    const before = world
    world = new World(print)
    traffic.startAnew()
    before.end()
  }

  const sandbox = new Hono<Environment>({ strict: false })
  sandbox.use(async (c, next) => {
    c.set('world', world)
    c.set('traffic', traffic)
    c.set('startAnew', startAnew)
    await next()
  })
  // The checkout runs in its frame as nobody's page.
  sandbox.use('/services/gateway/*', async (c, next) => {
    await next()
    c.res.headers.set('access-control-allow-origin', '*')
  })
  sandbox.use('/services/*', compress())
  sandbox.use('/services/*', wholeAddresses)
  sandbox.use('/services/*', traffic.watch)
  if (!ignoresKeys) sandbox.use('/services/*', onceByKey)
  if (leavesOut) sandbox.use('/services/*', withLess(leavesOut))
  sandbox.route('/services/providers', providers)
  sandbox.route('/services/store', objectStore)
  sandbox.route('/services/gateway', gateway)
  sandbox.route('/', backEnd)
  sandbox.route('/pages', pages)
  sandbox.route('/sandbox', steering)
  for (const ours of ['/services/*', '/pages/*', '/sandbox/*']) sandbox.all(ours, (c) => c.notFound())
  if (app) sandbox.get('*', app)
  sandbox.notFound((c) => c.json(refused('There is nothing here', 404), 404))
  sandbox.onError((error, c) => {
    if (error instanceof HTTPException) return c.json(refused(error.message, error.status), error.status)
    console.error(error)
    return c.json(refused('Something went wrong in the sandbox', 500), 500)
  })

  return {
    /** Answers a request that came through a port. */
    answer: (request: Request, bindings: Environment['Bindings']) => sandbox.fetch(request, bindings),

    /** Takes the place of the browser's own `fetch` in a test that needs no port. */
    async fetch(target: string | URL | Request, init?: RequestInit): Promise<Response> {
      const request = target instanceof Request ? new Request(target, init) : new Request(new URL(target, origin), init)
      const { signal } = request
      signal.throwIfAborted()
      const response = await Promise.race([
        sandbox.fetch(request, {}),
        new Promise<never>((_, refuse) => signal.addEventListener('abort', () => refuse(signal.reason))),
      ])
      if (response.headers.has('x-hono-already-sent')) throw new TypeError('Failed to fetch')
      return response
    },

    /** Sets the scene of such a test, or looks behind it: any call below /sandbox. */
    async call(method: string, path: string, body?: object) {
      const init = { method, ...(body && { body: JSON.stringify(body) }) }
      return (await sandbox.fetch(new Request(`${origin}/sandbox/${path}`, init), {})).json()
    },

    startAnew,
  }
}

const origin = 'http://localhost'
