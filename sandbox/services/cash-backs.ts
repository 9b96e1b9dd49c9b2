/*
 * Works out a buyer's cash-back from his payments at the moment he asks; none of it is stored.
 * Successful payments of a kind that earns are picked, sorted latest first, cut to one page and
 * turned into items in his language.
 */
import { getMapCheckedInt } from '../../src/core/json-readers'
import { done, forbidden, type Language, languageOf, type SandboxService } from '../service'
import { isPayback, latestFirst, type Payment, type Trader, type World } from '../world/world'

/** What a buyer gets back of a payment, at most so many rupees: the app promises it where he pays. */
const highest = 5000

const types = {
  online: { en: 'Online payment', hi: 'ऑनलाइन पेमेंट' },
  payback: { en: 'Credit paid back', hi: 'क्रेडिट चुकाया' },
  bank: { en: 'Bank payment', hi: 'बैंक से पेमेंट' },
} satisfies Record<string, Record<Language, string>>

/** Nothing comes back of what he pays in cash, or by credit. */
function typeOf(payment: Payment) {
  if (payment.type === 'live') return isPayback(payment) ? types.payback : types.online
  return payment.type === 'record' && payment.mode === 'bank' ? types.bank : undefined
}

/**
 * One rupee for each thousand begun, up to the limit: 12,500 gives 13, and 10,000,000 gives 5,000
 * instead of 10,000.
 */
const amountOf = ({ amount }: Payment) => Math.min(Math.ceil(amount / 1000), highest)

const cashBackItem = (payment: Payment, language: Language) => ({
  cashback_id: Number(payment.id),
  cashback_type: typeOf(payment)?.[language],
  cashback_date: `${payment.date} 10:00:00`,
  cb_amount: amountOf(payment),
  linked_payment_id: Number(payment.displayId.replace(/\D/g, '')),
  linked_payment_hash_id: payment.id,
  is_offline: payment.type === 'record',
})

/**
 * Payments without a type drop out here, so the items made from this list have a label.
 */
const cashBacksOf = (world: World, { id }: Trader) =>
  world.payments.filter((payment) => payment.caId === id && payment.state === 'successful' && typeOf(payment))

export const cashBacks: SandboxService = {
  signedIn: {
    'GET APP /v2/account/:id/cashback': (ask) => {
      const { world, trader, params, query } = ask
      if (params.id !== trader.id) throw forbidden()
      const limit = getMapCheckedInt(query, 'limit') || 20
      // Pages count from 1: index 3 with a limit of 20 starts at 40, and an index of 0 or less
      // means the first page.
      const start = (Math.max(getMapCheckedInt(query, 'index'), 1) - 1) * limit
      return done(
        cashBacksOf(world, trader)
          .sort(latestFirst)
          .slice(start, start + limit)
          .map((payment) => cashBackItem(payment, languageOf(ask))),
      )
    },
  },
}
