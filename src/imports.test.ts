import { readdirSync, readFileSync } from 'node:fs'
import { posix } from 'node:path'
import { expect, test } from 'vitest'

/** Each imports from itself and from those before it. Features know nothing of each other. */
const folders = ['core', 'platform', 'texts', 'backend', 'navigation', 'ui', 'features']

function mayImport(file: string, target: string) {
  const [[from = '', feature], [to = '', otherFeature]] = [file.split('/'), target.split('/')]
  if (from === to) return from !== 'features' || feature === otherFeature
  return folders.includes(to) && folders.indexOf(to) < folders.indexOf(from)
}

/** Screens are loaded where they are opened, in `navigation`, and only when they are. */
const findImports = (file: string, source: string) =>
  [...source.matchAll(/(^import |from |import\()'(\..+?)'/gm)]
    .filter(([, way]) => way !== 'import(' || !file.startsWith('navigation/'))
    .map(([, , path = '']) => posix.join(posix.dirname(file), path))

test('folders import from those below them, and no feature from another', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(
    (file) => /\.tsx?$/.test(file) && !file.includes('.test.') && file.includes('/'),
  )
  const wrong = files.flatMap((file) =>
    findImports(file, readFileSync(`src/${file}`, 'utf8'))
      .filter((target) => !mayImport(file, target))
      .map((target) => `${file} imports ${target}`),
  )
  expect(files.length).toBeGreaterThan(0)
  expect(wrong).toEqual([])
})
