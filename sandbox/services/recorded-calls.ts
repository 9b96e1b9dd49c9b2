import { getMapCheckedString } from '../../src/core/json-readers'
import { type Ask, done, refused, type SandboxService } from '../service'

/** Rings both, and records what they say. */
function connectCall({ world, trader, body }: Ask) {
  const numberOf = (key: string) => getMapCheckedString(body, key).slice(-10)
  if (numberOf('from') !== trader.mobile) return refused('You can only call from your own number')
  if (!world.traderWithMobile(numberOf('to'))) return refused('Nobody is registered with this number')
  return done({}, 'You will be called in a moment')
}

export const recordedCalls: SandboxService = {
  signedIn: { 'POST APP /v2/account/callRecording/initiate': connectCall },
}
