import { fetchOwnProfile } from '../../backend/own-profile'
import { bankAccountDetailsPickerIntent } from '../../navigation/bank-intents'
import { redeemBlockerScreenIntent, redeemScreenIntent } from '../../navigation/referral-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellFailure } from '../../texts/failure-reason'
import { readWithLoader } from '../../ui/overlays/loader'

interface Reward {
  currencySymbol: string
  redeemable: number
}

/** From the tap on "Redeem" to the money's way to the bank; true when it is on its way. */
export async function takeOutReward({ currencySymbol, redeemable }: Reward): Promise<true | undefined> {
  sendGlobalEvent('app_referral_redeem', 'CLICK')
  // He may have completed his KYC since the app was told of it, or have moved to a number without one.
  const profile = await readWithLoader(fetchOwnProfile())
  if (profile.status !== 'done') {
    tellFailure(profile)
    return undefined
  }
  if (profile.value.kyc !== 'APPROVED') {
    redeemBlockerScreenIntent()
    return undefined
  }
  const account = await bankAccountDetailsPickerIntent({ screen: 'Referal' })
  return account && redeemScreenIntent({ currency: currencySymbol, amount: redeemable, account })
}
