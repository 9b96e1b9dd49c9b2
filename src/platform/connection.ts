import { isOnline } from '../core/connection'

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
