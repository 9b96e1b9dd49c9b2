import type { Plugin } from 'vite'

/** Stands before each `import()` in the built app. */
const preloadHelper = '\0vite/preload-helper.js'

const ownHelper = `
import { importWhenThere } from '/src/platform/app-code'
export const __vitePreload = importWhenThere
export const __vitePreloadThunk = (load, files) => importWhenThere(load, files).then((read) => read())`

/** Has the app fetch a script, and all that it needs, before it imports it. */
export function fetchFirst(): Plugin {
  return {
    name: 'fetch-first',
    apply: 'build',
    enforce: 'pre',
    config: () => ({
      build: {
        modulePreload: {
          polyfill: false,
          resolveDependencies: (file, needed, { hostType }) =>
            hostType === 'js' ? [...new Set([file, ...needed])] : needed,
        },
      },
    }),
    load: (id) => (id === preloadHelper ? ownHelper : undefined),
  }
}
