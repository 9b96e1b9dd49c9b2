import { features } from 'web-features'
import { oldestBrowsers } from '../../scripts/oldest-browsers'

const { chrome, firefox, ios } = oldestBrowsers
const oldest = { chrome_android: chrome, firefox_android: firefox, safari_ios: ios }
const browsers = Object.keys(oldest) as (keyof typeof oldest)[]

/** Since which version each browser has what a page may use. */
const versions = new Map(
  Object.values(features)
    .flatMap((feature) => ('status' in feature ? Object.entries(feature.status.by_compat_key ?? {}) : []))
    .map(([key, { support }]) => [key, browsers.map((browser) => Number(support[browser]?.replace('≤', '')))]),
)

/** The first versions that have all of these. */
export const firstWithAll = (keys: string[]) =>
  browsers.map((_, index) => Math.max(...keys.map((key) => versions.get(key)![index]!)))

/** The oldest browsers have them too, with flaws that don't matter here. */
const flawed = ['AbortSignal.timeout_static', 'Window.devicePixelRatio', 'AudioParam.linearRampToValueAtTime']

/** What one of the oldest browsers lacks, such as `URL.canParse_static`, `Array.fromAsync` or `Temporal`. */
const newer = new Set(
  [...versions]
    .filter(([, since]) => browsers.some((browser, index) => !(since[index]! <= oldest[browser])))
    .flatMap(([key]) => /^(?:api|javascript\.builtins)\.([^.]+(?:\.[^.]+)?)$/.exec(key)?.[1] ?? [])
    .filter((name) => !flawed.includes(name)),
)

/** Runs in the page and in its workers. */
function takeAway(names: string[]) {
  const scope = globalThis as unknown as Record<string, { prototype?: object } | undefined>
  const remove = (holder: object | undefined, name: string) =>
    holder && Reflect.deleteProperty(holder, name.startsWith('@@') ? Symbol[name.slice(2) as 'iterator'] : name)
  for (const name of names) {
    const [owner = '', member] = name.split('.')
    if (member === undefined) remove(scope, owner)
    else if (owner === 'Window' || owner === 'WorkerGlobalScope') remove(scope, member)
    else if (member.endsWith('_static')) remove(scope[owner], member.replace('_static', ''))
    else for (const holder of [scope[owner], scope[owner]?.prototype]) remove(holder, member)
  }
}

// What belongs to a newer object goes with it.
const names = [...newer].filter((name) => !name.includes('.') || !newer.has(name.split('.')[0]!))

/** A script that takes away what the oldest browsers don't have. */
export const beingOld = `(${takeAway})(${JSON.stringify(names)});`
