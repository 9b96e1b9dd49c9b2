import { defineConfig } from 'vitest/config'

/** The built app in a browser, as a trader uses it. Patient, for machines that do much else besides. */
export default defineConfig({
  test: {
    include: ['journeys/**/*.test.ts'],
    globalSetup: 'journeys/support/browser.ts',
    // The journeys share no state, and loading the back end anew for each file takes longer than many of them.
    isolate: false,
    // Each has a browser's work to do beside its own: with more at once, all of them together take longer.
    maxWorkers: '50%',
    testTimeout: 600_000,
    hookTimeout: 600_000,
    // A browser that starved for a moment may miss a tap. What is really broken fails twice.
    retry: 1,
    expect: { poll: { timeout: 120_000 } },
  },
})
