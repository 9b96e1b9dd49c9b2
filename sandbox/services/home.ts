/*
 * Answers the request for the home screen with one document that holds the cards, the referral
 * texts and counts, the cashback settings and the trader's profile. The handler passes the world,
 * the trader and the language of the query to homeDocument, which builds a reader from them and
 * has cardsFor choose and fill the cards. The result goes through withChanges under the name
 * 'home' before it is sent.
 */
import * as business from '../home-cards/business-cards'
import type { Reader } from '../home-cards/card-parts'
import * as offers from '../home-cards/offer-cards'
import * as people from '../home-cards/people-cards'
import { done, type SandboxService } from '../service'
import { nameIn } from '../world/name-map'
import type { Trader, World } from '../world/world'
import { referralReward, referrals } from './referrals'
import { profileDocument, withChanges } from './trader-documents'

/**
 * Who has done nothing yet is shown how to begin; others see first how they stand. An update may arrive at any time:
 * it pushes nothing away that a trader is about to tap.
 */
function cardsFor(reader: Reader) {
  const { world, trader } = reader
  // One counterparty is enough to leave the beginner's order. From then on the welcome and the
  // invitation to add a first party are gone, and the trader's own figures take the first place.
  const isBeginner = world.partiesOf(trader).length === 0
  const order = isBeginner
    ? [
        offers.welcome,
        offers.firstParty,
        business.rates,
        business.marketFigures,
        offers.promotions,
        people.updateWaits,
        offers.mainWork,
        offers.truck,
        offers.film,
        people.voices,
        people.whatsApp,
        business.credit,
        business.news,
        people.referral,
        people.invitePartners,
        people.updatePicture,
      ]
    : [
        business.ownFigures,
        business.rates,
        business.credit,
        offers.promotions,
        people.updateWaits,
        offers.forBusiness,
        offers.mainWork,
        offers.truck,
        business.news,
        people.referral,
        offers.film,
        people.whatsApp,
        people.voices,
        people.invitePartners,
        people.updatePicture,
      ]
  // Credit is for buyers.
  return order.filter((card) => card !== business.credit || trader.role === 'ca').map((card) => card(reader))
}

/**
 * The profile is read once and serves twice: its flags steer the cards, and the whole of it is
 * part of the answer. The flags are compared with true, so a missing one counts as no. A missing
 * language leads to English texts, and the referral count takes in just those entries that name
 * this trader as the referrer.
 */
function homeDocument(world: World, trader: Trader, language: string | undefined) {
  const profile = profileDocument(world, trader)
  const say = (en: string, hi: string) => (language === 'hi' ? hi : en)
  return withChanges(trader, 'home', {
    cards: cardsFor({
      world,
      trader,
      isFarmer: profile.is_farmer === true,
      isManagedClient: profile.is_mq === true,
      say,
      // Commodity names get the language as it was asked for, while say knows Hindi and treats all
      // other languages as English.
      nameOf: (commodity) => nameIn(commodity, language),
    }),
    cashback_config: {
      cb_text: '',
      cb_valid_till_text: '',
      cb_is_eligible_credit_order: false,
      cb_is_eligible_creditlimit: false,
      cb_is_eligible_advance: false,
      cb_is_eligible_online: trader.role === 'ca',
    },
    refer_count: { total_count: referrals(world).filter(({ referrerId }) => referrerId === trader.id).length },
    refer_code: { referral_code: trader.referralCode },
    refer_config: {
      refer_image_message: say('Trade with me on Zorvi', 'ज़ोर्वी पर मेरे साथ व्यापार करें'),
      refer_message: say(
        'I record my orders and payments with Zorvi and see the rates of every mandi. Join me:',
        'मैं ज़ोर्वी पर अपने ऑर्डर और पेमेंट दर्ज करता हूँ और हर मंडी के भाव देखता हूँ। आप भी जुड़ें:',
      ),
      remind_image_message: say('Finish your registration on Zorvi', 'ज़ोर्वी पर अपना रजिस्ट्रेशन पूरा करें'),
      remind_message: say(
        'Finish your registration on Zorvi, and we both earn a reward:',
        'ज़ोर्वी पर अपना रजिस्ट्रेशन पूरा करें, फिर हम दोनों को इनाम मिलेगा:',
      ),
      whatsapp_reminder_header: say('A reminder from Zorvi', 'ज़ोर्वी की ओर से रिमाइंडर'),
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
