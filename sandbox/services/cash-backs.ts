import { getMapCheckedInt } from '../../src/core/json-readers'
import { done, forbidden, type SandboxService } from '../service'
import { isPayback, type Payment } from '../world/world'

/** What a buyer gets back of a payment, at most so many rupees. */
const highest = 100

/** By the way in which he has paid. */
const types: Record<Payment['type'], Record<'en' | 'hi', string>> = {
  live: { en: 'Online payment', hi: 'ऑनलाइन पेमेंट' },
  zorvi_credit: { en: 'Zorvi Credit', hi: 'ज़ोर्वी क्रेडिट' },
  record: { en: 'Bank payment', hi: 'बैंक से पेमेंट' },
}

const cashBackItem = (payment: Payment, language: 'en' | 'hi') => ({
  cashback_id: Number(payment.id),
  cashback_type: types[payment.type][language],
  cashback_date: `${payment.date} 10:00:00`,
  cb_amount: Math.min(Math.ceil(payment.amount / 1000), highest),
  linked_payment_id: Number(payment.displayId.replace(/\D/g, '')),
  linked_payment_hash_id: payment.id,
  is_offline: payment.type === 'record',
})

const bringsCashBack = (payment: Payment) =>
  payment.state === 'successful' && !isPayback(payment) && (payment.type !== 'record' || payment.mode === 'bank')

export const cashBacks: SandboxService = {
  signedIn: {
    'GET APP /v2/account/:id/cashback': ({ world, trader, params, query }) => {
      if (params.id !== trader.id) throw forbidden()
      const own = world.payments.filter(({ caId }) => caId === trader.id).filter(bringsCashBack)
      const limit = getMapCheckedInt(query, 'limit') || 20
      const start = (Math.max(getMapCheckedInt(query, 'index'), 1) - 1) * limit
      return done(
        own
          .sort((one, other) => other.createdAt - one.createdAt)
          .slice(start, start + limit)
          .map((payment) => cashBackItem(payment, query.lang === 'hi' ? 'hi' : 'en')),
      )
    },
  },
}
