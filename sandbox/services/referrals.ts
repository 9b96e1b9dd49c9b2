/*
 * Keeps who invited whom, and works out what that has earned. A referral only joins two trader
 * ids; rewardsOf looks up the invited trader and tests the steps against the world's present state
 * each time, so nothing has to be updated when he orders or pays. earnedBy sums those rewards. The
 * list is held per world and starts with the demo's referrals; createReferral and bringTraders add
 * to it. The scheme and the earners are fixed texts in two languages.
 */
import { getMapCheckedString } from '../../src/core/json-readers'
import {
  type Ask,
  type Language,
  languageOf,
  referralDone,
  referralRefused,
  refuseForeignId,
  type SandboxService,
} from '../service'
import { demoTraders, furnish, registeredTrader } from '../world/demo'
import { registeredContacts } from '../world/phone-book'
import { kept, type Trader, type World } from '../world/world'

export interface Referral {
  referrerId: string
  referredId: string
  createdAt: number
}

/** The demo's buyer has brought some of those with whom he trades, and two who have not begun. */
function demoReferrals(world: World): Referral[] {
  // Relies on the order of demoTraders: the buyer first, the supplier second. Without the buyer
  // there is nobody to refer from.
  const [buyer, supplier] = demoTraders.map(({ mobile }) => world.traderWithMobile(mobile))
  if (!buyer) return []
  const idle = registeredContacts.map(({ mobile }) => world.traderWithMobile(mobile))
  // The supplier is left out, so these referrals do not keep him from entering a code himself.
  const active = world.partiesOf(buyer).filter((party) => party !== supplier)
  // At most six active parties are taken; a contact without an account is undefined here and
  // dropped.
  return [...idle, ...active.slice(0, 6)].flatMap((referred) =>
    referred ? [{ referrerId: buyer.id, referredId: referred.id, createdAt: Date.now() }] : [],
  )
}

export const referrals = kept(demoReferrals)

export const referralReward = 100

/**
 * The code is trimmed and put in capitals first, so ' ab12 ' finds AB12. The trader's own code
 * finds nobody, which rules out inviting himself.
 */
const referrerWith = ({ world, trader }: Ask, code: string): Trader | undefined =>
  world.traders.find(({ id, referralCode }) => referralCode === code.trim().toUpperCase() && id !== trader.id)

/** A trader can be invited once, and not by himself. */
function createReferral(ask: Ask) {
  refuseForeignId(ask)
  const { world, trader, body } = ask
  const code = getMapCheckedString(body, 'referred_by_user_code')
  const referrer = referrerWith(ask, code)
  if (!referrer) return referralRefused('This referral code is not valid')
  // Searched by the invited trader across all referrers, so a second code from somebody else is
  // refused too.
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

/** He has brought so many who trade already, each of whom has earned him a reward. */
export function bringTraders(world: World, { id }: Trader, count: number) {
  for (let n = 0; n < count; n++) {
    // Built from the number of traders, so it moves on as the list grows: with 12 in the world it
    // is 9300000012.
    const mobile = String(9_300_000_000 + world.traders.length)
    const referred = world.addTrader(mobile, { role: 'la', ...registeredTrader(n) })
    // One order and one payment are what the last two steps ask for.
    furnish(world, referred, { parties: 1, orders: 1, payments: 1 })
    referrals(world).push({ referrerId: id, referredId: referred.id, createdAt: Date.now() })
  }
}

/**
 * The labels are keyed by language, so step[language] is the name to show.
 */
interface Step extends Record<Language, string> {
  picture: string
  isDone: (world: World, trader: Trader) => boolean
}

/** Who has been invited earns his friend the reward with his last step. */
const steps: readonly Step[] = [
  { en: 'Joins Zorvi', hi: 'ज़ोर्वी से जुड़े', picture: 'invite', isDone: (_, trader) => trader.isRegistered },
  {
    en: 'Records an order',
    hi: 'ऑर्डर जोड़े',
    picture: 'order',
    isDone: (world, trader) => world.ordersOf(trader).length > 0,
  },
  {
    en: 'Pays, or is paid',
    hi: 'पेमेंट करे या पाए',
    picture: 'reward',
    isDone: (world, trader) => world.paymentsOf(trader).length > 0,
  },
]

export function rewardsOf(world: World, trader: Trader, language: Language = 'en') {
  const own = referrals(world).filter(({ referrerId }) => referrerId === trader.id)
  return own.flatMap(({ referredId }) => {
    // A referral whose trader is not found is dropped: it neither earns nor counts in the list.
    const referred = world.traderWithId(referredId)
    if (!referred) return []
    const taken = steps.map((step) => ({ name: step[language], status: step.isDone(world, referred) }))
    // All steps or nothing: two out of three still give earned 0. With four referrals of which
    // three are complete, earnedBy gives 300.
    const isEarned = taken.every(({ status }) => status)
    return {
      name: referred.name,
      role: referred.businessName,
      earned: isEarned ? referralReward : 0,
      is_earned: isEarned,
      steps: taken,
    }
  })
}

/** Whole rupees. */
export const earnedBy = (world: World, trader: Trader) =>
  rewardsOf(world, trader).reduce((sum, { earned }) => sum + earned, 0)

/**
 * Read by index in schemeIn: the headline must stay first and the summary of the steps second, in
 * both languages.
 */
const headlines = {
  en: [`Earn ₹${referralReward} for every trader whom you bring`, 'Three steps to your reward'],
  hi: [`हर नए व्यापारी को जोड़ने पर ₹${referralReward} कमाएँ`, 'इनाम तक तीन कदम'],
} as const

const terms = { en: 'Each trader can be invited once', hi: 'हर व्यापारी को एक ही बार बुलाया जा सकता है' }

const schemeIn = (language: Language) => ({
  headline: headlines[language][0],
  steps_summary: headlines[language][1],
  steps: steps.map((step, index) => ({
    name: step[language],
    image: `/pages/pictures/referral/${step.picture}.svg`,
    position: index + 1,
  })),
  terms: [{ position: 1, name: terms[language] }],
  terms_web_url: '/pages/terms/',
})

/** Who earns well with invitations. The last entry stands for two. */
const earners = {
  en: [
    { name: 'Mahesh Jadhav', role: 'Onion supplier, Lasalgaon', earned: 4200, currency: '₹', image_url: '' },
    { name: 'Baldev Singh', role: 'Commission agent, Azadpur', earned: 3600, currency: '₹', image_url: '' },
    { name: 'Rekha Iyer', role: 'Commission agent, Koyambedu', earned: 2900, currency: '₹', image_url: '' },
    { name: 'Anil and Vijay More', role: '', earned: 0, currency: '₹', image: '', secondary_image: '' },
  ],
  hi: [
    { name: 'महेश जाधव', role: 'प्याज़ सप्लायर, लासलगाँव', earned: 4200, currency: '₹', image_url: '' },
    { name: 'बलदेव सिंह', role: 'आढ़ती, आज़ादपुर', earned: 3600, currency: '₹', image_url: '' },
    { name: 'रेखा अय्यर', role: 'आढ़ती, कोयम्बेडु', earned: 2900, currency: '₹', image_url: '' },
    { name: 'अनिल और विजय मोरे', role: '', earned: 0, currency: '₹', image: '', secondary_image: '' },
  ],
}

/**
 * The validate route looks at the code alone: a trader who has already used one still hears valid
 * there, and only createReferral refuses him.
 */
export const referralCodes: SandboxService = {
  signedIn: {
    'GET APP /refer/validate/code/:code': (ask) =>
      referralDone({ valid: referrerWith(ask, ask.params.code!) !== undefined }),
    'POST APP /refer/create': createReferral,
    'GET APP /refer/scheme': (ask) => referralDone(schemeIn(languageOf(ask))),
    'GET APP /refer/list': (ask) => referralDone(earners[languageOf(ask)]),
  },
}
