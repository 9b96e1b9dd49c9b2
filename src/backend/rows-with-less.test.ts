/*
 * Checks that something created is still recognised when the answer to its creation is lost and
 * the back end's rows lack one of their fields. Each test sets up two traders and an order in a
 * sandbox, then stubs `fetch` so that one key is missing from every answer. A rule in the sandbox
 * loses the answer to the creating request, and the creation must nevertheless end as `done`.
 * `ids` carries what the setup has made over to the wishes, which therefore have to be built
 * inside functions.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { finish } from '../../sandbox/bad-connection'
import { createSandbox } from '../../sandbox/sandbox'
import { AppPreferences } from '../core/app-preferences'
import { formattedDateFromDateTime, yyyyMMdd } from '../core/dates'
import type { Creation } from '../core/once/creation'
import type { Outcome } from '../core/outcome'
import { createAccountCreation } from './bank-accounts/account-creation'
import { createPostCreation } from './market/post-creation'
import { createOrderCreation } from './orders/order-creation'
import { createCreditCreation, createRecordCreation } from './payments/payment-creation'
import { addBankDetails, getBankDetails } from './rest-client/bank-and-kyc'
import { createOrder, getOrderDetail } from './rest-client/orders'
import { createRedemptionCreation } from './rewards/redemption-creation'
import { createTruckBookingCreation } from './trucks/truck-booking-creation'
import { getTruckBookings } from './trucks/truck-graph-repo'

/**
 * A single sandbox serves all tests and keeps what earlier ones made; new traders before each test
 * keep them apart. As it ignores keys, a creation has to be found by what its row says.
 */
const sandbox = createSandbox({ ignoresKeys: true })
/**
 * 86,400,000 milliseconds are one day, so this is tomorrow, counted on the real clock when the
 * module loads.
 */
const day = formattedDateFromDateTime(new Date(Date.now() + 86_400_000), yyyyMMdd)
const ids = { buyer: '', supplier: '', order: '' }

beforeEach(async () => {
  localStorage.clear()
  // Needed before each test, since the test itself puts a trimming `fetch` in its place.
  vi.stubGlobal('fetch', sandbox.fetch)
  const supplier = await sandbox.call('POST', 'traders', { mobile: '9400000001', role: 'la' })
  // The credit has to last for all rounds of a test: three payments of 300 make 900 of the 10,000.
  const buyer = await sandbox.call('POST', 'traders', {
    mobile: '9400000002',
    role: 'ca',
    credit: 10_000,
    referrals: 3,
  })
  // The order below is created in the buyer's name, so his token must be set first.
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyer.user_id, userRole: 'ca' })
  const order = { ca_id: buyer.user_id, la_id: supplier.user_id, commodity: '2', creator_role: 'ca' }
  const created = await createOrder({ ...order, received_date: '2024-03-05', total_amount: '9000' }, 'home')
  if (created.status !== 'done') throw new Error(created.status)
  Object.assign(ids, { buyer: buyer.user_id, supplier: supplier.user_id, order: created.value.orderId })
  // The first question takes longer than all others.
  await getTruckBookings(1, 0)
  // Only these are faked, and only once the setup has run on real time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
})
afterEach(() => void vi.useRealTimers())

/** Answers without that key, at every depth. */
const leaveOut =
  (left: string): typeof sandbox.fetch =>
  async (...request) => {
    const response = await sandbox.fetch(...request)
    // A reviver that returns undefined removes the key from its object. The body must be JSON, or
    // this throws.
    const sent = JSON.parse(await response.text(), (key, value) => (key === left ? undefined : value))
    // The old response serves as the options, so status and headers stay the same.
    return new Response(JSON.stringify(sent), response)
  }

/**
 * The properties of `kinds` that are also called `send` don't hide this function: inside them,
 * `send(...)` means this one.
 */
const send = <Wish, Created>(creation: Creation<Wish, Created>, wish: Wish): Promise<Outcome<unknown>> =>
  finish(creation.run(wish))

const post = {
  kind: 'DEMAND',
  day,
  commodity_name: 'प्याज',
  commodity_id: '2',
  contact_name: 'Asha',
  contact_email: '',
  commodity_quantity_id: '2',
  commodity_quantity_value: '12.5',
  contact_organisation: 'Asha Farms',
  contact_phonenumber: '9812345678',
  district_id: '102',
  min_price: '1800',
  max_price: '',
  variety: '',
  rate_range_id: '2',
} as const

/**
 * Throws instead of giving an empty list, so that a failed setup isn't taken for a trader without
 * accounts.
 */
async function listAccounts() {
  const accounts = await getBankDetails(ids.buyer)
  if (accounts.status !== 'done') throw new Error(accounts.status)
  return accounts.value
}

/**
 * `rule` picks the one request whose answer is lost, by its path or, for GraphQL, by its
 * operation. Other requests that `send` makes on the way get through.
 */
const kinds = {
  order: {
    rule: { service: 'APP', path: '/v2/order/create/new' },
    // A total of 700 for tomorrow can't be confused with the order from the setup, which has 9000
    // and a date in 2024.
    send: () => {
      const parties = { caId: ids.buyer, laId: ids.supplier, creatorRole: 'ca' } as const
      const wish = { ...parties, commodityId: '2', date: day, totalAmount: '700' }
      return send(createOrderCreation({ source: 'home' }), wish)
    },
  },
  post: {
    rule: { service: 'DS_FEED', path: '/*/demand' },
    send: () =>
      send(
        createPostCreation(() => []),
        post,
      ),
  },
  'recorded payment': {
    rule: { service: 'APP', path: '/order/payment/record/create' },
    // The order is read through the trimming `fetch` too, so it may itself lack the field in
    // question.
    send: async () => {
      const order = await getOrderDetail(ids.order)
      if (order.status !== 'done') throw new Error(order.status)
      const creation = createRecordCreation({ source: 'home', order: order.value, getReceiptUrls: () => [] })
      const wish = { orderId: ids.order, partyId: ids.supplier, amount: 300, mode: 'cash', date: '2024-03-06' } as const
      return send(creation, wish)
    },
  },
  'payment by credit': {
    rule: { service: 'APP', path: '/order/payment/pay/later/create' },
    send: () => {
      const wish = { orderId: ids.order, partyId: ids.supplier, amount: 300, bankAccountId: '7' }
      return send(createCreditCreation('home'), wish)
    },
  },
  payout: {
    rule: { service: 'APP', path: '/redeem/create/*' },
    // A payout needs an account that exists, so one is added and its id read back. Without
    // `redeem_bank_details` the history no longer names the account, and the amount of 100 has to
    // do. The first match gets the id "30114250120 SBIN0001274 100 0".
    send: async () => {
      const account = { bankAccountNumber: '30114250120', bankIfscCode: 'SBIN0001274' }
      await addBankDetails(ids.buyer, { ...account, bankAccountHolderName: 'Ramesh Gupta', creatorRole: 'ca' })
      const [own] = await listAccounts()
      const wish = { amount: 100, bankId: own!.id, accountNumber: '30114250120', ifscCode: 'SBIN0001274' }
      return send(createRedemptionCreation(), wish)
    },
  },
  'bank account': {
    rule: { service: 'APP', path: '/account/la/bank/list/add/*' },
    send: () => {
      const wish = { ownerId: ids.buyer, accountNumber: '30114250121', ifscCode: 'SBIN0001274' }
      return send(
        createAccountCreation(() => 'Ramesh Gupta'),
        wish,
      )
    },
  },
  truck: {
    rule: { service: 'GRAPHQL', operation: 'createBooking' },
    send: () => {
      const truck = { userId: ids.buyer, variantId: 5, weight: 9, commodityId: 2 }
      return send(createTruckBookingCreation(), { ...truck, sourceId: '102', targetId: '101', dispatchDate: day })
    },
  },
}

// The first entry names the kind, and each further one is a field left out in a round of its own,
// never two together.
it.each<[keyof typeof kinds, ...keys: string[]]>([
  ['order', 'creator_role', 'received_date', 'total_amount'],
  ['post', 'commodity_id'],
  ['recorded payment', 'payment_type', 'mode', 'date', 'amount'],
  ['payment by credit', 'payment_type', 'mode', 'amount'],
  ['payout', 'redeem_bank_details'],
  ['bank account', 'bank_ifsc_code'],
  ['truck', 'variant', 'weight', 'user_id', 'dispatch_date'],
])('the %s whose answer is lost is found though its row doesn’t name %s', async (kind, ...keys) => {
  const { rule, send } = kinds[kind]
  for (const key of keys) {
    vi.stubGlobal('fetch', leaveOut(key))
    // Set anew in each round, because it covers one request only; a later question about the same
    // thing is answered.
    await sandbox.call('POST', 'rules', { ...rule, lost: true, times: 1 })
    // The key is passed as the message, so a failure tells which missing field caused it.
    expect(await send(), key).toMatchObject({ status: 'done' })
  }
})
