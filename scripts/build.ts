import { spawnSync } from 'node:child_process'
import { readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'

const sources = ['src', 'public', 'scripts', 'index.html', '.env', 'vite.config.ts', 'package-lock.json']

/** The app as the commands here use it: it speaks to the sandbox. `dist` is the operator's, and stays as he has built it. */
export const sandboxApp = '.cache/app'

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
export function buildApp(folder: string) {
  const options = ['build', '--logLevel', 'warn', '--outDir', folder, '--emptyOutDir', buildsBeside]
  const { status } = spawnSync(process.execPath, ['node_modules/vite/bin/vite.js', ...options], {
    stdio: 'inherit',
    env: { ...process.env, NODE_ENV: 'production' },
  })
  if (status !== 0) throw new Error('The app could not be built')
}

export function buildAppWhenChanged() {
  if (Math.max(...sources.map(lastChange)) < lastChange(`${sandboxApp}/index.html`)) return
  console.log('Building …')
  buildApp(sandboxApp)
}
