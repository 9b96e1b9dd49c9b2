import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'

interface Browser {
  name: string
  /** The variable that names another place than the usual ones. */
  setting: string
  places: string[]
  debianPackages: string[]
  /** On any machine but a Debian where we are root. */
  installElsewhere: () => void
}

const isDebian = () => existsSync('/etc/os-release') && /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'))

export function install(command: string, ...options: string[]) {
  spawnSync(command, options, { stdio: ['ignore', 'ignore', 'inherit'] })
}

/** Where something else is installing packages, it is tried again until that has ended: not every `apt-get` command waits. */
function runAptGet(...options: string[]) {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive', DEBCONF_NOWARNINGS: 'yes', LC_ALL: 'C' }
  const patience = Date.now() + 5 * 60_000
  for (;;) {
    const { stderr } = spawnSync('apt-get', ['-qq', ...options], { env, stdio: ['ignore', 'ignore', 'pipe'] })
    if (!stderr?.includes('Could not get lock') || Date.now() > patience) return process.stderr.write(stderr ?? '')
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 2000)
  }
}

/** The browser of this machine. Where there is none, one is installed. */
export function provideBrowser({ name, setting, places, debianPackages, installElsewhere }: Browser): string {
  const find = () => [process.env[setting] ?? '', ...places].find((path) => existsSync(path))
  const found = find()
  if (found) return found
  console.log(`Installing ${name} …`)
  if (process.getuid?.() === 0 && isDebian()) {
    runAptGet('update')
    runAptGet('install', '--no-install-recommends', ...debianPackages)
  } else installElsewhere()
  const installed = find()
  if (!installed) throw new Error(`${name} could not be installed. Install it by hand and set ${setting}.`)
  return installed
}
