// `node scripts/run.mjs NAME` runs one of the commands beside this file on a machine that has nothing but Node:
// what the lock file asks for is installed first. Only this file has to do without packages.
import { spawn } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

function packagesOf(lockFile) {
  try {
    return JSON.parse(readFileSync(lockFile, 'utf8')).packages
  } catch {
    return {}
  }
}

/** The installed packages are those of the lock file; of the optional ones each machine has its own. */
function packagesAreInstalled() {
  const installed = packagesOf('node_modules/.package-lock.json')
  return Object.entries(packagesOf('package-lock.json')).every(
    ([path, { version, optional }]) => path === '' || optional || installed[path]?.version === version,
  )
}

function npm(options, stdio) {
  const path = process.env.npm_execpath
  return path
    ? spawn(process.execPath, [path, ...options], { stdio })
    : spawn('npm', options, { stdio, shell: process.platform === 'win32' })
}

const ended = (child) => new Promise((resolve) => child.on('close', (status) => resolve(status ?? 1)))

/** A registry that can't be reached keeps npm waiting for minutes without a word: a single question tells it sooner. */
async function installPackages() {
  console.log('Installing packages …')
  const question = npm(['view', 'tsx', 'version', '--fetch-retries=0', '--fetch-timeout=8000'], 'ignore')
  void ended(question).then((status) => {
    if (status) console.error('The package registry does not answer. Is there a connection to it? Still trying …')
  })
  const status = await ended(npm(['ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error'], 'inherit'))
  question.removeAllListeners('close').kill()
  if (status) process.exit(status)
}

/** Commands that are a tool's own. All others lie beside this file. */
const tools = {
  unit: ['vitest/vitest.mjs'],
  journeys: ['vitest/vitest.mjs', 'run', '--config', 'vitest.journeys.config.ts'],
  format: ['@biomejs/biome/bin/biome', 'check', '--write'],
}

const [major, minor] = process.versions.node.split('.').map(Number)
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`This needs Node 20.19 or newer; here is ${process.version}.`)
  process.exit(1)
}
if (!packagesAreInstalled()) await installPackages()
// These addresses win over an operator's own in .env.local: whatever is tried here speaks to the sandbox.
process.loadEnvFile('.env')
const [command, ...options] = process.argv.slice(2)
if (tools[command]) {
  const [tool, ...given] = tools[command]
  process.exit(
    await ended(spawn(process.execPath, [`node_modules/${tool}`, ...given, ...options], { stdio: 'inherit' })),
  )
}
const { tsImport } = await import('tsx/esm/api')
await tsImport(`./${command}.ts`, import.meta.url)
