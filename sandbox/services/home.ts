import { done, type SandboxService } from '../service'
import { hasCreditLine } from '../world/credit-lines'
import type { Trader, World } from '../world/world'
import { referralReward, referrals } from './referrals'
import { profileDocument, withChanges } from './trader-documents'

const homeDocument = (world: World, trader: Trader) =>
  withChanges(trader, 'home', {
    cards: [],
    cashback_config: {
      cb_text: '',
      cb_valid_till_text: '',
      cb_is_eligible_credit_order: false,
      cb_is_eligible_creditlimit: false,
      cb_is_eligible_advance: false,
      cb_is_eligible_online: hasCreditLine(world, trader),
    },
    refer_count: { total_count: referrals(world).filter(({ referrerId }) => referrerId === trader.id).length },
    refer_code: { referral_code: trader.referralCode },
    refer_config: {
      refer_image_message: 'Trade with me on Zorvi',
      refer_message: 'I record my orders and payments with Zorvi and see the rates of every mandi. Join me:',
      remind_image_message: 'Finish your registration on Zorvi',
      remind_message: 'Finish your registration on Zorvi, and we both earn a reward:',
      whatsapp_reminder_header: 'A reminder from Zorvi',
      referral_amount: referralReward,
      currency: '₹',
    },
    profile: profileDocument(world, trader),
    app_config: {},
  })

export const home: SandboxService = {
  signedIn: {
    'GET HOME_CONFIG /homeconfig': ({ world, trader }) => done(homeDocument(world, trader)),
  },
}
