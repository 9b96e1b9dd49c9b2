/** The oldest browsers in which the app works. The build, the journeys in old browsers and the word to older ones follow from here. */
export const oldestBrowsers = { chrome: 111, firefox: 128, ios: 16.4 }
