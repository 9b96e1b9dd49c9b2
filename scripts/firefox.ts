import { homedir } from 'node:os'
import { join } from 'node:path'
import { Browser, computeExecutablePath } from '@puppeteer/browsers'
import { PUPPETEER_REVISIONS } from 'puppeteer-core/internal/revisions.js'
import { install, provideBrowser } from './provide-browser'

/** The version for which its driver is made, and where drivers keep their browsers. */
const buildId = PUPPETEER_REVISIONS.firefox
const cacheDir = join(homedir(), '.cache/puppeteer')

export const provideFirefox = () =>
  provideBrowser({
    name: 'Firefox',
    setting: 'FIREFOX_PATH',
    places: [
      '/usr/bin/firefox-esr',
      '/usr/bin/firefox',
      '/Applications/Firefox.app/Contents/MacOS/firefox',
      'C:/Program Files/Mozilla Firefox/firefox.exe',
      computeExecutablePath({ browser: Browser.FIREFOX, buildId, cacheDir }),
    ],
    debianPackages: ['firefox-esr'],
    installElsewhere: () => {
      const command = 'node_modules/@puppeteer/browsers/lib/cjs/main-cli.js'
      install(process.execPath, command, 'install', `firefox@${buildId}`, '--path', cacheDir)
    },
  })
