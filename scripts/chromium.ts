import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { chromium } from 'playwright-core'

const usualPlaces = [
  '/usr/bin/chromium',
  '/usr/bin/google-chrome',
  '/usr/bin/google-chrome-stable',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
]

function findChromium() {
  return [process.env.CHROMIUM_PATH ?? '', ...usualPlaces, chromium.executablePath()].find((path) => existsSync(path))
}

const isDebian = () => existsSync('/etc/os-release') && /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'))

function install(command: string, ...options: string[]) {
  spawnSync(command, options, { stdio: ['ignore', 'ignore', 'inherit'] })
}

/** The Chromium of this machine. Where there is none, one is installed. */
export function provideChromium(): string {
  const found = findChromium()
  if (found) return found
  console.log('Installing Chromium …')
  if (process.getuid?.() === 0 && isDebian()) {
    Object.assign(process.env, { DEBIAN_FRONTEND: 'noninteractive', DEBCONF_NOWARNINGS: 'yes' })
    install('apt-get', 'update', '-qq')
    install('apt-get', 'install', '-qq', '--no-install-recommends', 'chromium', 'fonts-noto-core')
  } else install(process.execPath, 'node_modules/playwright-core/cli.js', 'install', '--no-shell', 'chromium')
  const installed = findChromium()
  if (!installed) throw new Error('Chromium could not be installed. Install it by hand and set CHROMIUM_PATH.')
  return installed
}
