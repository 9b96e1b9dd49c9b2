import { randomInt } from 'node:crypto'
import { getMapCheckedString } from '../../src/core/json-readers'
import { sendPhoneMessage } from '../phone-messages'
import type { Ask } from '../service'
import { kept, type Trader, type World } from '../world/world'

interface OneTimeCode {
  code: string
  /** Whose number it is to become; nobody for a sign-in. */
  changesNumberOf?: string
  isUsed: boolean
}

const codes = kept(() => new Map<string, OneTimeCode>())

export const lastCode = (world: World, mobile: string) => codes(world).get(mobile)?.code ?? ''

export const isMobile = (number: string) => /^[6-9]\d{9}$/.test(number)

/** Sends a code to a number; it takes the place of the one before. */
export function sendCode({ world, body, device }: Ask<unknown>, mobile: string, changesNumberOf?: Trader) {
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  codes(world).set(mobile, { code, changesNumberOf: changesNumberOf?.id, isUsed: false })
  world.print(`Code for ${mobile}: ${code}`)
  const signature = getMapCheckedString(body, 'sign')
  sendPhoneMessage(world, device, `${code} is your Zorvi code. Share it with nobody.\n\n${signature}`.trim())
}

/** Whether this is the code that was sent last, for this purpose, and not used yet. It works once. */
export function useCode({ world, body }: Ask<unknown>, mobile: string, changesNumberOf?: Trader) {
  const sent = codes(world).get(mobile)
  const fits =
    sent &&
    !sent.isUsed &&
    sent.changesNumberOf === changesNumberOf?.id &&
    sent.code === getMapCheckedString(body, 'otp')
  if (fits) sent.isUsed = true
  return Boolean(fits)
}
