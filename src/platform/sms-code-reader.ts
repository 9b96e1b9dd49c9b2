import { after } from '../core/after'
import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig } from '../core/app-secret-config'
import { getMapCheckedString, parseJsonMap } from '../core/json-readers'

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

const pause = 3000

/** A provider that receives the messages of this phone; one that doesn't know how is not asked again. */
async function listenAtProvider(onCode: OnCode, ending: AbortSignal) {
  const address = `${AppSecretConfig.values.providersUrl}/sms?device=${encodeURIComponent(AppPreferences.uuid)}`
  while (!ending.aborted)
    try {
      const answer = await fetch(address, { cache: 'no-store', signal: ending })
      const message = answer.ok ? parseJsonMap(await answer.text()) : undefined
      if (!message) return
      const [code] = /\b\d{6}\b/.exec(getMapCheckedString(message, 'text')) ?? []
      if (code && !ending.aborted) onCode(code)
    } catch {
      await after(pause)
    }
}
