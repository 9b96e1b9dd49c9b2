import { readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type { Plugin } from 'vite'

type Texts = Record<string, string>

const language = /^\.\/(?!en\.)(\w+)\.json$/

/**
 * Each language repeats the keys of the English texts, which are with every trader already: in the built app they travel
 * once, and a language brings only its texts, in the order of the English ones, and what English doesn't have.
 */
export function keylessTexts(): Plugin {
  return {
    name: 'keyless-texts',
    apply: 'build',
    enforce: 'pre',
    resolveId(source, importer) {
      const [, code] = language.exec(source) ?? []
      if (code && importer?.endsWith('/texts/localization.ts')) return join(dirname(importer), `${code}.texts`)
    },
    load(id) {
      if (!id.endsWith('.texts')) return
      const read = (path: string): Texts => JSON.parse(readFileSync(path, 'utf8'))
      const texts = read(id.replace(/texts$/, 'json'))
      const english = read(join(dirname(id), 'en.json'))
      const keys = Object.keys(english)
      const own = Object.fromEntries(Object.entries(texts).filter(([key]) => !Object.hasOwn(english, key)))
      return {
        moduleType: 'js',
        code: `import english from './en.json'
const texts = ${JSON.stringify(keys.map((key) => texts[key] ?? 0))}
const shared = Object.keys(english).map((key, place) => [key, texts[place]]).filter(([, text]) => text !== 0)
export default { ...Object.fromEntries(shared), ...${JSON.stringify(own)} }`,
      }
    },
  }
}
