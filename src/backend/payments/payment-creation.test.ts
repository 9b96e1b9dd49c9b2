import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { finish } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { AppPreferences } from '../../core/app-preferences'
import type { Outcome } from '../../core/outcome'
import { createOrder, getOrderDetail } from '../rest-client/orders'
import { createCreditCreation, getCreditInDoubt, tellSeenPayments } from './payment-creation'

const sandbox = createSandbox({ ignoresKeys: true, leavesOut: ['payment_id'] })
const parties = { partyId: '', orderId: '' }

async function answerTo<Value>(asked: Promise<Outcome<Value>>) {
  const outcome = await finish(asked)
  if (outcome.status !== 'done') throw new Error(JSON.stringify(outcome))
  return outcome.value
}

beforeEach(async () => {
  localStorage.clear()
  vi.stubGlobal('fetch', sandbox.fetch)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  const supplier = await sandbox.call('POST', 'traders', { mobile: '9700000001', role: 'la' })
  const buyer = await sandbox.call('POST', 'traders', { mobile: '9700000002', role: 'ca', credit: 10_000 })
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyer.user_id, userRole: 'ca' })
  const sides = { ca_id: buyer.user_id, la_id: supplier.user_id, creator_role: 'ca' }
  const deal = { ...sides, commodity: '2', received_date: '2024-03-05', total_amount: '9000' }
  Object.assign(parties, { partyId: supplier.user_id, ...(await answerTo(createOrder(deal, 'home'))) })
})

afterEach(() => {
  vi.useRealTimers()
})

const readOrder = () => answerTo(getOrderDetail(parties.orderId))

async function payByCredit() {
  const creation = createCreditCreation('order_detail')
  const outcome = await finish(creation.run({ ...parties, amount: 500, bankAccountId: '7' }))
  creation.leave()
  return outcome
}

const path = '/order/payment/pay/later/create'

test('a second payment by credit whose answer is lost is told from the first by its place', async () => {
  expect(await payByCredit()).toMatchObject({ status: 'done' })
  await sandbox.call('POST', 'rules', { service: 'APP', path, lost: true, times: 1 })
  expect(await payByCredit()).toMatchObject({ status: 'done' })
  expect((await readOrder()).relatedPayments).toHaveLength(2)
})

test('a payment by credit that he reads in the order is no longer in doubt', async () => {
  await payByCredit()
  const details = { service: 'APP', path: '/order/details/*' }
  await sandbox.call('POST', 'rules', { ...details, times: 1 })
  await sandbox.call('POST', 'rules', { ...details, status: 500 })
  await sandbox.call('POST', 'rules', { service: 'APP', path, lost: true, times: 1 })
  await payByCredit()
  await sandbox.call('DELETE', 'rules')
  expect(getCreditInDoubt()).toHaveLength(1)
  tellSeenPayments(await readOrder())
  expect(getCreditInDoubt()).toEqual([])
})
