import type { AddressInfo } from 'node:net'
import { createAdaptorServer } from '@hono/node-server'
import type { MiddlewareHandler } from 'hono'
import type { Environment } from './environment'
import { createSandbox } from './sandbox'
import type { StaticFolder } from './static-folder'

export { StaticFolder } from './static-folder'
export { demoTraders } from './world/demo'
export { createSandbox }

interface Options {
  /** 0 takes a free one. */
  port: number
  host?: string
  /** The built app, served on the same origin. */
  app?: StaticFolder
  print?: (line: string) => void
  ignoresKeys?: boolean
}

/** Files whose name changes with their content are kept for good; everything else is asked for again. */
function servingApp(files: StaticFolder): MiddlewareHandler<Environment> {
  return async (c, next) => {
    const { path } = c.req
    const file = files.answer(c, path, path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache')
    const isPage = !/\.[^/]*$/.test(path)
    return file ?? (isPage ? files.answer(c, '/index.html', 'no-cache') : undefined) ?? next()
  }
}

export async function startSandbox({ port, host = '127.0.0.1', app, print = console.log, ignoresKeys }: Options) {
  const sandbox = createSandbox({ print, ignoresKeys, app: app && servingApp(app) })
  const server = createAdaptorServer({ fetch: sandbox.answer, overrideGlobalObjects: false })
  await new Promise<void>((listening, refuse) => {
    server.once('error', refuse)
    server.listen(port, host, listening)
  })
  return {
    port: (server.address() as AddressInfo).port,
    /** Ends at once, whoever is still waiting for an answer. */
    close: () =>
      new Promise<void>((closed) => {
        server.close(() => closed())
        if ('closeAllConnections' in server) server.closeAllConnections()
        sandbox.startAnew()
      }),
  }
}
