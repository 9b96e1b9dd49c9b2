import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { buildsBeside } from './build'
import { provideChromium } from './chromium'
import { provideFirefox } from './firefox'

interface Step {
  name: string
  tool: string
  options: string[]
}

const appFolder = mkdtempSync(join(tmpdir(), 'zorvi-'))
process.on('exit', () => rmSync(appFolder, { recursive: true, force: true }))

/** The steps of a round run side by side. The journeys are alone: they are done in time only on a free machine. */
const rounds: Step[][] = [
  [
    {
      name: 'Format and lint',
      tool: '@biomejs/biome/bin/biome',
      options: ['ci', '--colors=off', '--error-on-warnings'],
    },
    { name: 'Types', tool: 'typescript/bin/tsc', options: ['--noEmit'] },
    {
      name: 'Build',
      tool: 'vite/bin/vite.js',
      options: ['build', '--outDir', appFolder, '--emptyOutDir', buildsBeside],
    },
    { name: 'Unit tests', tool: 'vitest/vitest.mjs', options: ['run'] },
  ],
  [{ name: 'Journeys', tool: 'vitest/vitest.mjs', options: ['run', '--config', 'vitest.journeys.config.ts'] }],
]

const env = {
  ...process.env,
  CHROMIUM_PATH: provideChromium(),
  FIREFOX_PATH: provideFirefox(),
  APP_FOLDER: appFolder,
  NO_COLOR: '1',
}
const firstFailure = new AbortController()
let passed = 0

/** Keeps quiet about what goes well; the first step that fails ends everything and is shown whole. */
async function run({ name, tool, options }: Step) {
  const start = performance.now()
  const child = spawn(process.execPath, [join('node_modules', tool), ...options], { env, signal: firstFailure.signal })
  child.on('error', () => {})
  let output = ''
  for (const stream of [child.stdout, child.stderr]) stream.setEncoding('utf8').on('data', (text) => (output += text))
  const status = await new Promise((resolve) => child.on('close', resolve))
  if (firstFailure.signal.aborted) return
  const seconds = ((performance.now() - start) / 1000).toFixed(1)
  if (status !== 0) {
    firstFailure.abort()
    console.error(`${output}\nFailed: ${name} (${seconds} s)`)
    process.exitCode = 1
    return
  }
  const tests = Number(/^\s*Tests .*?(\d+) passed/m.exec(output)?.[1] ?? 0)
  passed += tests
  console.log(`${name.padEnd(16)}${seconds.padStart(6)} s${tests ? `  ${tests} tests` : ''}`)
}

for (const round of rounds) if (!firstFailure.signal.aborted) await Promise.all(round.map(run))
if (!firstFailure.signal.aborted) console.log(`\n${passed} passed, 0 failed`)
