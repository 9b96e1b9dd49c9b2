import { getMapCheckedString } from '../core/json-readers'
import { listenToProvider } from './providers'

/** A phone hands a message over only to the site that its last line names: "@zorvi.example #123456". */
export const appSignature = `@${location.hostname}`

type OnCode = (code: string) => void

/** Reads one-time codes from incoming messages until `ending`. */
export function listenForCode(onCode: OnCode, ending: AbortSignal) {
  void listenOnPhone(onCode, ending)
  void listenAtProvider(onCode, ending)
}

/** The browser asks the trader whether the site may have the code. */
async function listenOnPhone(onCode: OnCode, ending: AbortSignal) {
  if (!('OTPCredential' in globalThis)) return
  const wish = { otp: { transport: ['sms'] }, signal: ending } as CredentialRequestOptions
  try {
    while (!ending.aborted) {
      const credential = (await navigator.credentials.get(wish)) as { code?: string } | null
      if (!credential?.code) return
      onCode(credential.code)
    }
  } catch {
    // He has said no, or the screen has gone: the code can be typed.
  }
}

/** A provider that receives the messages of this phone. */
const listenAtProvider = (onCode: OnCode, ending: AbortSignal) =>
  listenToProvider(
    'sms',
    (message) => {
      const [code] = /\b\d{6}\b/.exec(getMapCheckedString(message, 'text')) ?? []
      if (code) onCode(code)
    },
    ending,
  )
