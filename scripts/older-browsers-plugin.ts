import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'
import { getLanguageTag, languageCodes } from '../src/texts/languages.ts'

const scriptName = 'older-browser.js'

function readTexts() {
  const texts = languageCodes.map((code) => {
    const { browserTooOld } = JSON.parse(readFileSync(`src/texts/${code}.json`, 'utf8')) as { browserTooOld: string }
    return [getLanguageTag(code), browserTooOld]
  })
  return JSON.stringify(Object.fromEntries(texts))
}

/** Any browser can run it. What follows it in the page, the app, becomes hidden text. */
const writeScript = () => `(function () {
  var texts = ${readTexts()}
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

/** Has a word for browsers older than those for which the app is built; the page asks for it where it is needed. */
export function olderBrowsers(): Plugin {
  return {
    name: 'older-browsers',
    generateBundle() {
      this.emitFile({ type: 'asset', fileName: scriptName, source: writeScript() })
    },
    configureServer({ middlewares }) {
      middlewares.use(`/${scriptName}`, (_request, response) => {
        response.setHeader('content-type', 'text/javascript').end(writeScript())
      })
    },
  }
}
