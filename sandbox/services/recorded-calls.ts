/*
 * Checks a request to connect two numbers and answers with a message; no call is placed and
 * nothing is stored here.
 */
import { getMapCheckedString } from '../../src/core/json-readers'
import { type Ask, done, refused, type SandboxService } from '../service'
import { postsOf } from '../world/posts'
import type { World } from '../world/world'

/** Whoever has an account, or is named in a post. */
const canBeCalled = (world: World, number: string) =>
  world.traderWithMobile(number) || postsOf(world).some(({ contactNumber }) => contactNumber === number)

/** Rings both, and records what they say. */
function connectCall({ world, trader, body }: Ask) {
  // Only the last ten characters count, so a country code in front makes no difference:
  // '+919800000012' is compared as '9800000012'.
  const numberOf = (key: string) => getMapCheckedString(body, key).slice(-10)
  if (numberOf('from') !== trader.mobile) return refused('You can only call from your own number')
  if (!canBeCalled(world, numberOf('to'))) return refused('Nobody is registered with this number')
  return done({}, 'You will be called in a moment')
}

export const recordedCalls: SandboxService = {
  signedIn: { 'POST APP /v2/account/callRecording/initiate': connectCall },
}
