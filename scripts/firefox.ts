import { provideBrowser } from './provide-browser'

export const provideFirefox = () =>
  provideBrowser({
    name: 'Firefox',
    setting: 'FIREFOX_PATH',
    places: [
      '/usr/bin/firefox-esr',
      '/usr/bin/firefox',
      '/Applications/Firefox.app/Contents/MacOS/firefox',
      'C:/Program Files/Mozilla Firefox/firefox.exe',
    ],
    debianPackages: ['firefox-esr'],
  })
