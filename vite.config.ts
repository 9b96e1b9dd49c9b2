import { readFileSync } from 'node:fs'
import { preact } from '@preact/preset-vite'
import tailwindcss from '@tailwindcss/vite'
import { defineConfig } from 'vitest/config'
import { appFiles } from './scripts/app-files-plugin.ts'
import { contentPolicy } from './scripts/content-policy-plugin.ts'
import { fetchFirst } from './scripts/fetch-first-plugin.ts'
import { keylessTexts } from './scripts/keyless-texts-plugin.ts'
import { licences } from './scripts/licences-plugin.ts'
import { oldestBrowsers } from './scripts/oldest-browsers.ts'
import { splashFirst } from './scripts/splash-first-plugin.ts'
import { wordsInPlace } from './scripts/words-in-place-plugin.ts'

const { version } = JSON.parse(readFileSync('package.json', 'utf8')) as { version: string }
const [major = 0, minor = 0, patch = 0] = version.split('.').map(Number)

/** The crash log names the screens that a trader has seen. */
const keepNames = { class: true, function: false }

export default defineConfig({
  plugins: [
    fetchFirst(),
    keylessTexts(),
    preact(),
    tailwindcss(),
    splashFirst(),
    contentPolicy(),
    appFiles(),
    wordsInPlace(),
    licences(),
  ],
  define: {
    __VERSION_NAME__: JSON.stringify(version),
    __VERSION_CODE__: major * 10_000 + minor * 100 + patch,
  },
  build: {
    target: Object.entries(oldestBrowsers).map(([browser, version]) => `${browser}${version}`),
    assetsInlineLimit: 0,
    rolldownOptions: {
      output: {
        // Many servers don't know the other ending that scripts have, and browsers run none of an unknown type.
        assetFileNames: ({ names: [name = ''] }) =>
          `assets/[name]-[hash]${name.endsWith('.mjs') ? '.js' : '[extname]'}`,
        minify: { mangle: { keepNames }, compress: { keepNames } },
        codeSplitting: {
          // Few files travel quicker than many: the start brings what it needs, and the first screen what others share.
          groups: [
            { name: 'start', tags: ['$initial'], priority: 1 },
            { name: 'shared', minShareCount: 2 },
          ],
        },
      },
      // What a link opens is fetched by then, unless the home screen has brought it already.
      checks: { ineffectiveDynamicImport: false },
    },
  },
  test: {
    environment: 'happy-dom',
    include: ['src/**/*.test.{ts,tsx}', 'sandbox/**/*.test.ts'],
    // On a busy machine the first page of a file takes longer than the tests of all the others.
    testTimeout: 30_000,
  },
})
