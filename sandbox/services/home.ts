import { done, type SandboxService } from '../service'
import { hasCreditLine } from '../world/credit-lines'
import type { Trader, World } from '../world/world'
import * as cards from './home-cards'
import { referralReward, referrals } from './referrals'
import { profileDocument, withChanges } from './trader-documents'

/** Who has done nothing yet is shown how to begin; others see first how they stand. */
function cardsFor(reader: cards.Reader) {
  const { world, trader } = reader
  const isBeginner = world.partiesOf(trader).length === 0
  const order = isBeginner
    ? [
        cards.updateWaits,
        cards.welcome,
        cards.firstParty,
        cards.rates,
        cards.marketFigures,
        cards.promotions,
        cards.mainWork,
        cards.truck,
        cards.film,
        cards.voices,
        cards.whatsApp,
        cards.credit,
        cards.news,
        cards.referral,
        cards.invitePartners,
        cards.updatePicture,
      ]
    : [
        cards.updateWaits,
        cards.ownFigures,
        cards.rates,
        cards.credit,
        cards.promotions,
        cards.forBusiness,
        cards.mainWork,
        cards.truck,
        cards.news,
        cards.referral,
        cards.film,
        cards.whatsApp,
        cards.voices,
        cards.invitePartners,
        cards.updatePicture,
      ]
  // Credit is for buyers.
  return order.filter((card) => card !== cards.credit || trader.role === 'ca').map((card) => card(reader))
}

function homeDocument(world: World, trader: Trader, language: string | undefined) {
  const profile = profileDocument(world, trader)
  return withChanges(trader, 'home', {
    cards: cardsFor({
      world,
      trader,
      isFarmer: profile.is_farmer === true,
      isManagedClient: profile.is_mq === true,
      say: (en, hi) => (language === 'hi' ? hi : en),
    }),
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
    profile,
    app_config: {},
  })
}

export const home: SandboxService = {
  signedIn: {
    'GET HOME_CONFIG /homeconfig': ({ world, trader, query }) => done(homeDocument(world, trader, query.lang)),
  },
}
