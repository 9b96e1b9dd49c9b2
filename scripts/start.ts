import { StaticFolder, startSandbox } from '../sandbox/server'
import { explainFailure, port, printWelcome } from './address'
import { buildAppWhenChanged, sandboxApp } from './build'

buildAppWhenChanged()
// Only this machine is answered unless HOST names another address to listen on.
await startSandbox({ port, host: process.env.HOST || undefined, app: new StaticFolder(sandboxApp) }).catch(
  explainFailure,
)
printWelcome()
