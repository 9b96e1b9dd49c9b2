import { AppPreferences } from '../core/app-preferences'
import { preferencesStore } from '../core/preferences-store'

/** Asks whether the phone has a lock that a browser can use, and remembers the answer for the profile. */
export async function checkDeviceSecurity(): Promise<boolean> {
  const isThere =
    'PublicKeyCredential' in globalThis && (await PublicKeyCredential.isUserVerifyingPlatformAuthenticatorAvailable())
  AppPreferences.bioMetricSecurityOnDevice = isThere
  return isThere
}

/** Under which name the phone keeps its key. Not one of the preferences that a logout clears: the lock stays as well. */
const storedKey = 'lockKey'

const bytesOf = (letters: string) => Uint8Array.from(letters, (letter) => letter.charCodeAt(0))

/** Nobody checks what is signed with the key: all that counts is that the phone has let its owner through. */
const newChallenge = () => crypto.getRandomValues(new Uint8Array(32))

async function makeKey() {
  const key = await navigator.credentials.create({
    publicKey: {
      challenge: newChallenge(),
      rp: { name: 'Zorvi' },
      // A newer key takes the place of this phone's last one.
      user: { id: bytesOf(AppPreferences.uuid), name: AppPreferences.userName || 'Zorvi', displayName: 'Zorvi' },
      pubKeyCredParams: [-7, -257].map((alg) => ({ type: 'public-key', alg })),
      authenticatorSelection: {
        authenticatorAttachment: 'platform',
        userVerification: 'required',
        residentKey: 'discouraged',
      },
    },
  })
  const { rawId } = key as PublicKeyCredential
  preferencesStore.set(storedKey, String.fromCharCode(...new Uint8Array(rawId)))
}

const useKey = (name: string) =>
  navigator.credentials.get({
    publicKey: {
      challenge: newChallenge(),
      userVerification: 'required',
      allowCredentials: [{ type: 'public-key', id: bytesOf(name), transports: ['internal'] }],
    },
  })

async function askOwner() {
  const name = preferencesStore.get(storedKey)
  try {
    await (typeof name === 'string' ? useKey(name) : makeKey())
    return true
  } catch {
    // A new screen lock takes the old one's keys along, and no browser tells that from a refusal. The next question
    // makes a new key.
    preferencesStore.remove(storedKey)
    return false
  }
}

let question: Promise<boolean> | undefined

/**
 * Lets the phone ask for finger, face or code: true when that was its owner. To make a key it asks for the same. A
 * second tap waits for the same answer.
 */
export function callSystemAuth(): Promise<boolean> {
  question ??= askOwner().finally(() => {
    question = undefined
  })
  return question
}
