import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { getMapCheckedString, type JsonMap, parseJsonMap } from '../src/core/json-readers'
import { kept, type World } from './world/world'

/** Whose phone the caller-identity provider takes every phone for; with nobody it is not usable. */
export const callerIdentity = kept(() => ({ mobile: '' }))

const secret = randomBytes(32)
const signatureOf = (payload: string) => createHmac('sha256', secret).update(payload).digest()

/** What the provider hands to the app once the phone's owner has agreed. */
export function signedProfile(world: World) {
  const { mobile } = callerIdentity(world)
  const payload = Buffer.from(JSON.stringify({ phoneNumber: mobile, requestTime: Date.now() })).toString('base64')
  return { payload, signature: signatureOf(payload).toString('base64') }
}

/** The number in a signed profile; nothing when the provider has not signed it. */
export function callerOf(profile: JsonMap) {
  const payload = getMapCheckedString(profile, 'payload')
  const signature = Buffer.from(getMapCheckedString(profile, 'signature'), 'base64')
  const expected = signatureOf(payload)
  if (signature.length !== expected.length || !timingSafeEqual(signature, expected)) return ''
  return getMapCheckedString(parseJsonMap(Buffer.from(payload, 'base64').toString()), 'phoneNumber')
}
