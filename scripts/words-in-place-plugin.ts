import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'
import { getLanguageTag, languageCodes } from '../src/texts/languages.ts'

/** Each script tells one of the texts. */
const scripts = {
  'older-browser.js': 'browserTooOld',
  'browser-keeps-nothing.js': 'browserKeepsNothing',
}

function readTexts(key: string) {
  const texts = languageCodes.map((code) => {
    const { [key]: text } = JSON.parse(readFileSync(`src/texts/${code}.json`, 'utf8')) as Record<string, string>
    return [getLanguageTag(code), text]
  })
  return JSON.stringify(Object.fromEntries(texts))
}

/** Any browser can run it. What follows it in the page, the app, becomes hidden text. */
const writeScript = (key: string) => `(function () {
  var texts = ${readTexts(key)}
  var wanted = navigator.languages || [navigator.language || '']
  var language = 'en'
  for (var i = wanted.length - 1; i >= 0; i--)
    for (var tag in texts) if ((wanted[i] + '-').indexOf(tag + '-') === 0) language = tag
  document.documentElement.lang = language
  document.write(
    '<body style="padding: 30% 24px; color: #fff; font: 20px/1.5 sans-serif">' +
    texts[language] +
    '<plaintext style="display: none">'
  )
})()
`

/** Has a word for whoever's browser can't run the app; the page asks for it where it is needed. */
export function wordsInPlace(): Plugin {
  return {
    name: 'words-in-place',
    generateBundle() {
      for (const [fileName, key] of Object.entries(scripts))
        this.emitFile({ type: 'asset', fileName, source: writeScript(key) })
    },
    configureServer({ middlewares }) {
      for (const [fileName, key] of Object.entries(scripts))
        middlewares.use(`/${fileName}`, (_request, response) => {
          response.setHeader('content-type', 'text/javascript').end(writeScript(key))
        })
    },
  }
}
