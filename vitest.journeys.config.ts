import { defineConfig } from 'vitest/config'

/** The built app in a browser, as a trader uses it. */
export default defineConfig({
  test: {
    include: ['journeys/**/*.test.ts'],
    globalSetup: 'journeys/support/browser.ts',
    testTimeout: 60_000,
  },
})
