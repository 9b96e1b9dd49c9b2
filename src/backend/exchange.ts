import { AppPreferences } from '../core/app-preferences'
import { isOnline } from '../core/connection'
import { type JsonMap, parseJsonMap } from '../core/json-readers'
import type { Outcome } from '../core/outcome'
import { currentSession, logOutUser } from '../core/session'
import { decryptKey } from './gateway-key'
import { getUserDetailsMap } from './identity-headers'

interface Message {
  url: string
  method: 'GET' | 'POST' | 'PUT'
  /** Under this name the service expects the gateway key. */
  keyHeader: string
  findKey?: () => Promise<string>
  contentType: string
  body?: string
  /** It creates or changes something: without an answer nobody knows whether that was done. */
  changes: boolean
  send?: (url: string, request: RequestInit) => Promise<Response>
}

const timeLimit = 60_000

/** Answers of a gateway that lost sight of the service behind it. */
const lostBehindGateway = [502, 504]

const latin1 = /^[\x20-\x7e\xa0-\xff]*$/

/** Only what stands in Latin-1 can travel in a header. */
const headerSafe = (headers: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(headers).map(([name, value]) => [name, latin1.test(value) ? value : encodeURIComponent(value)]),
  )

/**
 * Sends one request of the present session and reads the JSON object it is answered with. Whatever comes after the
 * session is dropped; a refused token ends it.
 */
export async function exchange<Reply>(
  { url, method, keyHeader, findKey = decryptKey, contentType, body, changes, send = fetch }: Message,
  read: (reply: JsonMap) => Outcome<Reply>,
): Promise<Outcome<Reply>> {
  if (!isOnline.peek()) return { status: 'offline' }
  const session = currentSession()
  const gatewayKey = await findKey()
  if (session.isOver) return { status: 'ended' }

  const token = AppPreferences.apiToken
  const headers = headerSafe({
    accept: 'application/json',
    'content-type': contentType,
    ...(token && { authorization: `Token ${token}` }),
    ...(gatewayKey && { [keyHeader]: gatewayKey }),
    ...getUserDetailsMap(),
  })
  const stop = new AbortController()
  const giveUp = () => stop.abort()
  const timer = setTimeout(giveUp, timeLimit)
  session.ending.addEventListener('abort', giveUp)
  try {
    const response = await send(url, { method, headers, body, cache: 'no-store', signal: stop.signal })
    if (session.isOver) return { status: 'ended' }
    if (response.status === 401 && token && token === AppPreferences.apiToken) {
      logOutUser()
      return { status: 'ended' }
    }
    if (!response.ok && !lostBehindGateway.includes(response.status))
      return { status: 'failed', error: new Error(`HTTP ${response.status}`) }
    const reply = response.ok ? parseJsonMap((await response.text()) || '{}') : undefined
    if (session.isOver) return { status: 'ended' }
    if (!reply) throw new Error(`HTTP ${response.status} without a reply`)
    return read(reply)
  } catch (error) {
    if (session.isOver) return { status: 'ended' }
    if (changes) return { status: 'unanswered' }
    return isOnline.peek() ? { status: 'failed', error } : { status: 'offline' }
  } finally {
    clearTimeout(timer)
    session.ending.removeEventListener('abort', giveUp)
  }
}
