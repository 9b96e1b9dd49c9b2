import type { Plugin } from 'vite'

/** Lets the styles follow the splash, which has its own: a browser paints nothing that stands behind a style sheet. */
export function splashFirst(): Plugin {
  return {
    name: 'splash-first',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html) {
        const links = html.match(/ *<link rel="stylesheet"[^>]*>\n/g) ?? []
        const without = links.reduce((rest, link) => rest.replace(link, ''), html)
        return without.replace(/ *<div id="app">/, (app) => `${links.join('')}${app}`)
      },
    },
  }
}
