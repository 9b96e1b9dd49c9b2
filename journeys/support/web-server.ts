/*
 * Turns docs/nginx.conf into a tree of rules once, when the module is loaded; the path counts from
 * the working directory. For each request the server looks up a location in that tree, which
 * either forwards it or leads through `try_files` to a file on the disk. Both kinds of answer get
 * their added headers from the same rules.
 */
import { existsSync, readFileSync, statSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { extname, join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { createAdaptorServer } from '@hono/node-server'

interface Rule {
  name: string
  values: string[]
  rules: Rule[]
}

/**
 * Takes words off the front of the one shared array, so a nested call eats its block with the
 * closing brace and the caller goes on right behind it. `location / { root /a; }` becomes
 * `location` with the value `/` and one inner rule, `root` with `/a`.
 */
function readRules(words: string[]): Rule[] {
  const rules: Rule[] = []
  let values: string[] = []
  for (let word = words.shift(); word && word !== '}'; word = words.shift()) {
    if (word !== ';' && word !== '{') {
      values.push(word.replaceAll('"', ''))
      continue
    }
    const [name = '', ...rest] = values
    rules.push({ name, values: rest, rules: word === '{' ? readRules(words) : [] })
    values = []
  }
  return rules
}

const file = readFileSync('docs/nginx.conf', 'utf8').replace(/#.*/g, '')
/**
 * Quoted text stays one word and keeps its quotes until `readRules` has compared it, so a quoted
 * semicolon ends no rule.
 */
const all = readRules(file.match(/"[^"]*"|[{};]|[^\s{};]+/g) ?? [])

const named = (rules: Rule[], name: string) => rules.filter((rule) => rule.name === name)
const firstValue = (rules: Rule[], name: string) => named(rules, name)[0]?.values[0]

/**
 * A `server` block without a `root` directly in it is passed over.
 */
const server = named(all, 'server').find(({ rules }) => firstValue(rules, 'root'))!.rules
const locations = named(server, 'location')
/** By the endings of names. */
export const types = new Map(
  named(server, 'types')[0]!.rules.flatMap(({ name, values }) => values.map((end) => [end, name])),
)
/**
 * nginx packs HTML whatever `gzip_types` lists.
 */
const packed = ['text/html', ...(named(server, 'gzip_types')[0]?.values ?? [])]

/** A value as it stands, or what a `map` makes of the path. */
function fill(value: string, path: string) {
  // In `map $uri $kept { ... }` the second value, `$kept`, is the name that headers use. Its
  // patterns are tried in their order, and `default` serves when none fits.
  const choices = named(all, 'map').find(({ values }) => values[1] === value)?.rules
  if (!choices) return value
  const match = choices.find(({ name }) => name.startsWith('~') && new RegExp(name.slice(1)).test(path))
  return (match ?? named(choices, 'default')[0])!.values[0]!
}

/** Headers of a location's own take the place of all those of the server. */
function headersFor(location: Rule, path: string): [string, string][] {
  const own = named(location.rules, 'add_header')
  return (own.length ? own : named(server, 'add_header')).map(({ values: [name = '', value = ''] }) => [
    name,
    fill(value, path),
  ])
}

/**
 * Serves a folder by the rules of docs/nginx.conf, as far as they are used there, so that what it says stays true. The
 * folder takes the place of /srv/zorvi, and what is forwarded goes to `backEnd`.
 */
export async function startWebServer(folder: string, backEnd: string) {
  const sendFile = (location: Rule, path: string, accepted: string | null) => {
    // The location's rules come first, so its own `root` wins over that of the server.
    const root = firstValue([...location.rules, ...server], 'root')!.replace('/srv/zorvi', folder)
    const name = join(root, path, path.endsWith('/') ? 'index.html' : '')
    if (!existsSync(name) || !statSync(name).isFile()) return undefined
    const type = types.get(extname(name).slice(1)) ?? 'application/octet-stream'
    const headers = new Headers([...headersFor(location, path), ['content-type', type]])
    const bytes = readFileSync(name)
    const isPacked = firstValue(server, 'gzip') === 'on' && packed.includes(type) && accepted?.includes('gzip')
    if (isPacked) headers.set('content-encoding', 'gzip')
    return new Response(isPacked ? gzipSync(bytes) : bytes, { headers })
  }

  const answer = async (request: Request): Promise<Response> => {
    const { pathname, search } = new URL(request.url)
    // The longest matching start wins: `/a/b` goes to `/a/` rather than to `/`. A location has to
    // match every path, or the next step has no rules to read.
    const [location] = locations
      .filter(({ values: [start = ''] }) => pathname.startsWith(start))
      .sort((a, b) => b.values[0]!.length - a.values[0]!.length)
    if (firstValue(location!.rules, 'proxy_pass')) {
      const { method, headers, body, signal } = request
      const reply = await fetch(backEnd + pathname + search, {
        method,
        headers,
        body,
        signal,
        duplex: 'half',
      } as RequestInit)
      // `fetch` has unpacked the body already, so the old encoding and length no longer fit it.
      const kept = [...reply.headers].filter(([name]) => !/^content-(encoding|length)$/.test(name))
      return new Response(reply.body, { status: reply.status, headers: [...kept, ...headersFor(location!, pathname)] })
    }
    // Where no file is found, the last word of `try_files` names the location to go on with. The
    // path stays the same; a word that names no location, such as `=404`, ends the loop.
    for (let place = location; place; ) {
      const ways: string[] = named(place.rules, 'try_files')[0]!.values
      const found = ways.includes('$uri') && sendFile(place, pathname, request.headers.get('accept-encoding'))
      if (found) return found
      place = locations.find(({ values }) => values[0] === ways.at(-1))
    }
    return new Response('<h1>404 Not Found</h1>', { status: 404, headers: { 'content-type': 'text/html' } })
  }

  const listener = createAdaptorServer({ fetch: answer, overrideGlobalObjects: false })
  await new Promise<void>((listening) => listener.listen(0, '127.0.0.1', listening))
  return {
    origin: `http://localhost:${(listener.address() as AddressInfo).port}`,
    close: () => {
      listener.close()
      // `close` alone waits for connections that are still busy.
      if ('closeAllConnections' in listener) listener.closeAllConnections()
    },
  }
}
