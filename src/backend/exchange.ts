import { AppPreferences } from '../core/app-preferences'
import { isPatienceLost, patienceLost } from '../core/back-hold'
import { isOnline } from '../core/connection'
import { type JsonMap, parseJsonMap } from '../core/json-readers'
import { now, readAnswer } from '../core/loading/changes'
import { knowsKeys, rememberKeyed, type ServiceName } from '../core/once/keyed-services'
import type { Outcome } from '../core/outcome'
import { currentSession, expireSession } from '../core/session'
import { isConnected } from '../platform/connection'
import { decryptKey } from './gateway-key'
import { getUserDetailsMap } from './identity-headers'

interface Message {
  service: ServiceName
  url: string
  method: 'GET' | 'POST' | 'PUT'
  /** Under this name the service expects the gateway key. */
  keyHeader: string
  findKey?: () => Promise<string>
  contentType: string
  body?: string
  /** Given for a change: the service does it once under this key. Without an answer, it may have been done. */
  changeKey?: string | undefined
  send?: (url: string, request: RequestInit) => Promise<Response>
}

const timeLimit = 60_000

/** After so long without an answer, a request that changes nothing is given up if the phone reaches nobody. */
const untilDoubt = 3000

/** The gateway had no answer from the service behind it, which may have done the work all the same. */
const lostBehindGateway = [502, 504]

const latin1 = /^[\x20-\x7e\xa0-\xff]*$/

/** Only what stands in Latin-1 can travel in a header. */
const headerSafe = (headers: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(headers).map(([name, value]) => [name, latin1.test(value) ? value : encodeURIComponent(value)]),
  )

/**
 * How a request without success ended. `isOwnWord`: the reply returns the change's key, so the service itself has
 * answered, and no gateway before it. `isKeyed`: this service is known to return keys.
 */
function readFailure(status: number, isOwnWord: boolean, isKeyed: boolean): Outcome<never> {
  // 409: an earlier attempt at the same change is still being worked on.
  if (status === 409 || lostBehindGateway.includes(status)) return { status: 'unanswered' }
  const isTurnedDown = status >= 400 && status < 500 && status !== 408 && !isKeyed
  return { status: 'failed', error: new Error(`HTTP ${status}`), isUndone: isOwnWord || isTurnedDown }
}

/**
 * Sends one request of the present session and reads the JSON object it is answered with. Whatever comes after the
 * session is dropped; a refused token ends it.
 */
export async function exchange<Reply>(
  message: Message,
  read: (reply: JsonMap) => Outcome<Reply>,
  isRepeat = false,
): Promise<Outcome<Reply>> {
  const { service, url, method, keyHeader, findKey = decryptKey, contentType, body, changeKey, send = fetch } = message
  if (!isOnline.peek()) return { status: 'offline' }
  if (isPatienceLost()) return { status: 'failed', isUndone: true, isLate: true }
  const session = currentSession()
  const since = now()
  const gatewayKey = await findKey()
  if (session.isOver) return { status: 'ended' }

  const token = AppPreferences.apiToken
  const headers = headerSafe({
    accept: 'application/json',
    'content-type': contentType,
    ...(token && { authorization: `Token ${token}` }),
    ...(gatewayKey && { [keyHeader]: gatewayKey }),
    ...(changeKey && { 'idempotency-key': changeKey }),
    ...getUserDetailsMap(),
  })
  let isAnswered = false
  const stop = new AbortController()
  const giveUp = () => stop.abort()
  const timers = [setTimeout(giveUp, timeLimit)]
  if (!changeKey) timers.push(setTimeout(async () => (await isConnected()) || giveUp(), untilDoubt))
  const stopListening = patienceLost.listen(giveUp)
  session.ending.addEventListener('abort', giveUp)
  try {
    const response = await send(url, { method, headers, body, cache: 'no-store', signal: stop.signal })
    if (session.isOver) return { status: 'ended' }
    if (response.status === 401 && token && token === AppPreferences.apiToken) {
      // The caller deals with this first: what was turned down here must not stay in doubt after the session.
      setTimeout(() => session.isOver || expireSession())
      return { status: 'ended', isUndone: true }
    }
    const isOwnWord = !!changeKey && response.headers.get('idempotency-key') === changeKey
    if (isOwnWord) rememberKeyed(service)
    if (!response.ok) {
      const failure = readFailure(response.status, isOwnWord, knowsKeys(service))
      return failure.status === 'unanswered' && !changeKey ? { status: 'failed' } : failure
    }
    const text = await response.text()
    isAnswered = true
    const reply = parseJsonMap(text || '{}')
    if (session.isOver) return { status: 'ended' }
    if (!reply) throw new Error(`HTTP ${response.status} without a reply`)
    const outcome = readAnswer(since, () => read(reply))
    const isHearsay = outcome.status === 'refused' && !!changeKey && !isOwnWord && knowsKeys(service)
    return isHearsay ? { ...outcome, isHearsay } : outcome
  } catch (error) {
    if (session.isOver) return { status: 'ended' }
    if (changeKey) return { status: 'unanswered' }
    if (isAnswered) return { status: 'failed', error }
    if (!(await isConnected())) return { status: 'offline' }
    // A phone that goes from one network to another breaks off what is on its way.
    return isRepeat || stop.signal.aborted ? { status: 'failed', error } : await exchange(message, read, true)
  } finally {
    timers.forEach(clearTimeout)
    stopListening()
    session.ending.removeEventListener('abort', giveUp)
  }
}
