import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig } from '../core/app-secret-config'
import { Happening } from '../core/happening'

const bytesOf = (base64Url: string) =>
  Uint8Array.from(atob(base64Url.replaceAll('-', '+').replaceAll('_', '/')), (letter) => letter.charCodeAt(0))

/**
 * Reads a Fernet token: version, time stamp, initialisation vector, cipher text, signature. The time stamp is not
 * looked at: many a phone's clock is wrong.
 */
async function decipher(token: string) {
  const bytes = bytesOf(token)
  const secret = bytesOf(AppSecretConfig.values.apiKeyCipherKey)
  const signed = bytes.subarray(0, -32)
  const { subtle } = crypto
  const hmac = { name: 'HMAC', hash: 'SHA-256' }
  const signingKey = await subtle.importKey('raw', secret.subarray(0, 16), hmac, false, ['verify'])
  if (bytes[0] !== 0x80 || !(await subtle.verify('HMAC', signingKey, bytes.subarray(-32), signed)))
    throw new Error('The gateway key is not signed with our cipher key')
  const cipherKey = await subtle.importKey('raw', secret.subarray(16), 'AES-CBC', false, ['decrypt'])
  const iv = signed.subarray(9, 25)
  return new TextDecoder().decode(await subtle.decrypt({ name: 'AES-CBC', iv }, cipherKey, signed.subarray(25)))
}

/** The stored gateway key is of no use: told once per start, so that a new one can be asked for. */
export const gatewayKeyUnreadable = new Happening()

let isTold = false
let last = { token: '', key: Promise.resolve('') }

/** The gateway key of the signed-in trader; empty when there is none that can be read. */
export function decryptKey(): Promise<string> {
  const token = AppPreferences.appGatewayApiKey
  if (token !== last.token)
    last = {
      token,
      key: token ? decipher(token).catch(giveUp) : Promise.resolve(''),
    }
  return last.key
}

function giveUp() {
  if (!isTold) {
    isTold = true
    gatewayKeyUnreadable.emit()
  }
  return ''
}
