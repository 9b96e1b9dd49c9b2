import { AppPreferences } from '../core/app-preferences'
import { isPatienceLost, patienceLost } from '../core/back-hold'
import { isOnline } from '../core/connection'
import { type JsonMap, parseJsonMap } from '../core/json-readers'
import { knowsKeys, rememberKeyed, type ServiceName } from '../core/keyed-services'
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
  /** It creates or changes something, once under this key. Without an answer nobody knows whether that was done. */
  changeKey?: string | undefined
  send?: (url: string, request: RequestInit) => Promise<Response>
}

const timeLimit = 60_000

/** So long a silence may mean that the phone reaches nobody. */
const untilDoubt = 3000

/** Answers of a gateway that lost sight of the service behind it. */
const lostBehindGateway = [502, 504]

const latin1 = /^[\x20-\x7e\xa0-\xff]*$/

/** Only what stands in Latin-1 can travel in a header. */
const headerSafe = (headers: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(headers).map(([name, value]) => [name, latin1.test(value) ? value : encodeURIComponent(value)]),
  )

/** What a status says that is no success. */
function readFailure(status: number, isOwnWord: boolean, isKeyed: boolean): Outcome<never> {
  // The same is being worked on, or the gateway lost sight of it.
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
      // Whoever has asked deals with the answer first: his form takes back what has come to nothing.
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
    const outcome = read(reply)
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
