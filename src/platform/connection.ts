import { after } from '../core/after'
import { isOnline } from '../core/connection'
import type { Outcome } from '../core/outcome'

const patience = 5000
const lifetime = 1000

/** Any answer will do. Asking for the head alone goes past what the phone has stored. */
async function probe(): Promise<boolean> {
  const request = new AbortController()
  const limit = setTimeout(() => request.abort(), patience)
  try {
    await fetch(import.meta.env.BASE_URL, { method: 'HEAD', cache: 'no-store', signal: request.signal })
    return true
  } catch {
    return false
  } finally {
    clearTimeout(limit)
  }
}

let latest: Promise<boolean> | undefined

/** Whether the phone really reaches us. Never fails; whoever asks within a second of an answer shares it. */
export function isConnected(): Promise<boolean> {
  if (!isOnline.peek()) return Promise.resolve(false)
  latest ??= probe().finally(() =>
    setTimeout(() => {
      latest = undefined
    }, lifetime),
  )
  return latest
}

const untilDoubt = 3000

/** The outcome of a request; `offline` as soon as it fails or keeps silent because the phone really reaches nobody. */
export async function unlessCutOff<Reply>(request: Promise<Outcome<Reply>>): Promise<Outcome<Reply>> {
  const early = await Promise.race([request, after(untilDoubt)])
  if (early && early.status !== 'failed') return early
  const checked = isConnected().then((isReached) => (isReached ? request : ({ status: 'offline' } as const)))
  return Promise.race([checked, request.then((late) => (late.status === 'failed' ? checked : late))])
}
