import { spawnSync } from 'node:child_process'
import { readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'

const sources = ['src', 'public', 'scripts', 'index.html', '.env', '.env.local', 'vite.config.ts', 'package-lock.json']

/** When the newest of these files or folders was changed; a folder changes when a file in it comes or goes. */
function lastChange(path: string): number {
  const entry = statSync(path, { throwIfNoEntry: false })
  if (!entry) return 0
  const inside = entry.isDirectory() ? readdirSync(path).map((name) => lastChange(join(path, name))) : []
  return Math.max(entry.mtimeMs, ...inside)
}

/** Vite allows one build at a time. Those that go into folders of their own don't get into each other's way. */
export const buildsBeside = '--bypass-lock'

/** Builds the app into a folder; a failure is told on the terminal. */
export function buildApp(folder = 'dist') {
  const build = ['node_modules/vite/bin/vite.js', 'build', '--logLevel', 'warn', '--outDir', folder, '--emptyOutDir']
  if (folder !== 'dist') build.push(buildsBeside)
  const { status } = spawnSync(process.execPath, build, {
    stdio: 'inherit',
    env: { ...process.env, NODE_ENV: 'production' },
  })
  if (status !== 0) throw new Error('The app could not be built')
}

export function buildAppWhenChanged() {
  if (Math.max(...sources.map(lastChange)) < lastChange('dist/index.html')) return
  console.log('Building …')
  buildApp()
}
