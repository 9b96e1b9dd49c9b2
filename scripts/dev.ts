import { createServer } from 'vite'
import { startSandbox } from '../sandbox/server'
import { explainFailure, port, printWelcome } from './address'

const sandbox = await startSandbox({ port: 0 })
const target = `http://127.0.0.1:${sandbox.port}`
const server = await createServer({
  // What only a worker imports would otherwise be found when it is first used, and the page would start anew.
  optimizeDeps: { include: ['@sqlite.org/sqlite-wasm'] },
  server: { port, strictPort: true, proxy: { '/services': target, '/sandbox': target, '/pages': target } },
})
await server.listen().catch(explainFailure)
printWelcome()
