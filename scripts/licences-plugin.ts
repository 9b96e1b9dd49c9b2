import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin, Rolldown } from 'vite'

/** Its styles begin the app's own, and no module says so. */
const inStyles = 'node_modules/tailwindcss'

const folderOf = (moduleId: string) => /^.*\/node_modules\/(@[^/]+\/)?[^/]+(?=\/)/.exec(moduleId)?.[0]

function describe(folder: string) {
  const { name, version, license } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'))
  const texts = readdirSync(folder)
    .filter((file) => /^(licen[cs]e|copying|notice)/i.test(file))
    .map((file) => readFileSync(join(folder, file), 'utf8').trim())
  return [`${name} ${version}: ${license}`, ...texts].join('\n\n')
}

/** Puts the licences of all packages that the app contains beside it, also of those that only a worker runs. */
export function licences(): Plugin {
  const folders = new Set([inStyles])
  const collect = (_options: unknown, bundle: Rolldown.OutputBundle) => {
    const ids = Object.values(bundle).flatMap((file) => (file.type === 'chunk' ? file.moduleIds : []))
    for (const folder of ids.map(folderOf)) if (folder) folders.add(folder)
  }
  return {
    name: 'licences',
    config: () => ({ worker: { plugins: () => [{ name: 'licences-of-workers', generateBundle: collect }] } }),
    generateBundle(options, bundle) {
      collect(options, bundle)
      const source = [...folders]
        .map(describe)
        .sort()
        .join(`\n\n${'-'.repeat(80)}\n\n`)
      this.emitFile({ type: 'asset', fileName: 'licences.txt', source })
    },
  }
}
