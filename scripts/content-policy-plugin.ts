import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

const sourceOf = (script: string) =>
  `'sha256-${createHash('sha256').update(script.replaceAll('\r\n', '\n')).digest('base64')}'`

/** Lets the page run the scripts that stand in it. Under the development server, which adds its own, it has no policy. */
export function contentPolicy(): Plugin {
  return {
    name: 'content-policy',
    transformIndexHtml: {
      order: 'post',
      handler(html, { server }) {
        if (server) return html.replace(/<meta\s+http-equiv="Content-Security-Policy"[^>]*>/, '')
        const scripts = [...html.matchAll(/<script>(.*?)<\/script>/gs)].map(([, script = '']) => sourceOf(script))
        return html.replace('script-src', () => ['script-src', ...scripts].join(' '))
      },
    },
  }
}
