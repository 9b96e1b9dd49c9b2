import { createHash } from 'node:crypto'
import type { Plugin, Rolldown } from 'vite'

/** A worker rules over the paths at and below its own. */
const workerName = 'sw.js'
type Chunk = Rolldown.OutputChunk

/** What only one screen needs, and not each time: the PDF viewer, animations. */
const isBigLibrary = ({ code, moduleIds }: Chunk) =>
  code.length > 60_000 && moduleIds.every((id) => id.includes('/node_modules/'))

const isLanguage = ({ moduleIds }: Chunk) => moduleIds.some((id) => /\/texts\/\w+\.texts$/.test(id))
const stylesOf = (chunk: Chunk) => [...(chunk.viteMetadata?.importedCss ?? [])]

/** A chunk with all that it can't run without. */
function withImports(bundle: Rolldown.OutputBundle, name: string, found = new Set<string>()): Set<string> {
  const chunk = bundle[name]
  if (found.has(name) || chunk?.type !== 'chunk') return found
  found.add(name)
  for (const style of stylesOf(chunk)) found.add(style)
  for (const imported of chunk.imports) withImports(bundle, imported, found)
  return found
}

function listFiles(bundle: Rolldown.OutputBundle) {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
  const start = chunks.find(({ isEntry }) => isEntry)!
  const first = withImports(bundle, start.fileName)
  const screens = new Set(
    chunks
      .filter((chunk) => !chunk.isEntry && !isBigLibrary(chunk) && !isLanguage(chunk))
      .flatMap((chunk) => [chunk.fileName, ...stylesOf(chunk)])
      .filter((name) => !first.has(name)),
  )
  const languages = chunks.filter(isLanguage).flatMap(({ fileName }) => (first.has(fileName) ? [] : fileName))
  const known = new Set([...first, ...screens, ...languages])
  const whenUsed = Object.keys(bundle).filter((name) => name.startsWith('assets/') && !known.has(name))
  const paths = (names: Iterable<string>) => [...names].map((name) => `/${name}`)
  return { first: paths(first), screens: paths(screens), languages: paths(languages), whenUsed: paths(whenUsed) }
}

/** Under the development server the app is never kept: whatever an earlier start has left on this address goes. */
const farewell = `
addEventListener('install', () => skipWaiting())
addEventListener('activate', async () => {
  await registration.unregister()
  for (const client of await clients.matchAll()) client.navigate(client.url)
})`

/** Puts the worker that keeps the app on the phone in its place, and tells it which files there are. */
export function appFiles(): Plugin {
  return {
    name: 'app-files',
    enforce: 'post',
    config: () => ({
      worker: {
        rolldownOptions: {
          output: {
            entryFileNames: ({ name }) => (name === 'app-worker' ? workerName : 'assets/[name]-[hash].js'),
          },
        },
      },
    }),
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        const worker = bundle[workerName]
        const index = bundle['index.html']
        if (worker?.type !== 'asset' || index?.type !== 'asset') return
        const list = {
          ...listFiles(bundle),
          version: createHash('sha1').update(index.source).digest('hex').slice(0, 8),
          page: ['/', '/manifest.webmanifest', '/icon.svg'],
        }
        worker.source = String(worker.source).replaceAll('__APP_FILES__', () => JSON.stringify(list))
      },
    },
    configureServer({ middlewares }) {
      middlewares.use(`/${workerName}`, (_request, response) => {
        response.setHeader('content-type', 'text/javascript').end(farewell)
      })
    },
  }
}
