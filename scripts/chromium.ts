import { chromium } from 'playwright-core'
import { install, provideBrowser } from './provide-browser'

export const provideChromium = () =>
  provideBrowser({
    name: 'Chromium',
    setting: 'CHROMIUM_PATH',
    places: [
      '/usr/bin/chromium',
      '/usr/bin/google-chrome',
      '/usr/bin/google-chrome-stable',
      '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
      '/Applications/Chromium.app/Contents/MacOS/Chromium',
      'C:/Program Files/Google/Chrome/Application/chrome.exe',
      chromium.executablePath(),
    ],
    debianPackages: ['chromium', 'fonts-noto-core'],
    installElsewhere: () =>
      install(process.execPath, 'node_modules/playwright-core/cli.js', 'install', '--no-shell', 'chromium'),
  })
