import { getMapCheckedString } from '../../src/core/json-readers'
import { type Ask, referralDone, referralRefused, refuseForeignId, type SandboxService } from '../service'
import { kept, type Trader } from '../world/world'

export interface Referral {
  referrerId: string
  referredId: string
  createdAt: number
}

export const referrals = kept(() => [] as Referral[])

export const referralReward = 100

const referrerWith = ({ world, trader }: Ask, code: string): Trader | undefined =>
  world.traders.find(({ id, referralCode }) => referralCode === code.trim().toUpperCase() && id !== trader.id)

/** A trader can be invited once, and not by himself. */
function createReferral(ask: Ask) {
  refuseForeignId(ask)
  const { world, trader, body } = ask
  const code = getMapCheckedString(body, 'referred_by_user_code')
  const referrer = referrerWith(ask, code)
  if (!referrer) return referralRefused('This referral code is not valid')
  if (referrals(world).some(({ referredId }) => referredId === trader.id))
    return referralRefused('You have already used a referral code')
  referrals(world).push({ referrerId: referrer.id, referredId: trader.id, createdAt: Date.now() })
  return referralDone({
    user_id: trader.id,
    referral_code: trader.referralCode,
    referred_by_user_code: referrer.referralCode,
    referred_by_user_id: referrer.id,
    valid: true,
    status: 'created',
    referral_amount: String(referralReward),
  })
}

export const referralCodes: SandboxService = {
  signedIn: {
    'GET APP /refer/validate/code/:code': (ask) =>
      referralDone({ valid: referrerWith(ask, ask.params.code!) !== undefined }),
    'POST APP /refer/create': createReferral,
  },
}
