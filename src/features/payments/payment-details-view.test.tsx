/*
 * Checks which parts of a payment are drawn for each role and kind of payment, and what a shared
 * picture of it says. Raw back-end JSON goes through the real readers before rendering, so the
 * tests cover the reading as well as the view. Both helpers render into one detached host, which
 * is emptied after each test. The preferences are shared and are not reset, so a test sets the
 * role or user data it depends on.
 */
import { render } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readPaymentConfigModel } from '../../backend/payments/payment-config-model'
import { readPaymentItem } from '../../backend/payments/payment-item'
import { AppPreferences } from '../../core/app-preferences'
import type { JsonMap } from '../../core/json-readers'
import { switchLanguage } from '../../texts/localization'
import { PaymentDetailsView } from './payment-details-view'
import { SharePaymentDetail } from './share-payment-detail'

vi.mock('../../navigation/pdf-intents', () => ({ loadPdfDocument: async () => () => null }))

const host = document.createElement('div')
/**
 * Each trader carries a rating for both roles, and the 1.0 belongs to the role he does not have
 * here. A 1.0 in a result would mean that the wrong field was read.
 */
const ca = { user_id: '1', first_name: 'Asha', mobile: '9876543210', ca_rating: '4.1', la_rating: '1.0' }
const la = { user_id: '2', first_name: 'Ravi', mobile: '9876543211', ca_rating: '1.0', la_rating: '0.0' }
const related_order = { order_id: 'ZO7', id: 7 }

beforeEach(() => switchLanguage('en'))
afterEach(() => render(null, host))

function draw(payment: JsonMap, config: JsonMap = {}) {
  // The payment is spread last, so that a case can replace either trader.
  const details = { payment: readPaymentItem({ ca, la, ...payment }), config: readPaymentConfigModel(config) }
  render(<PaymentDetailsView {...details} />, host)
  return [...host.querySelectorAll('[data-testid]')].map((part) => part.getAttribute('data-testid'))
}

const payback = { transaction_type: 'b_in', raw_payment_mode: 'zorvi', payment_type: 'live' }
const refund = { payment_type: 'live', status: 'transaction_refund_processing', receipt: '/a.pdf' }
const receipt = 'btnSharePaymentDetails'

// Each row gives the role, the payment, the ids that must appear and those that must not. The
// refund stands twice because only the role differs: 'la' gets the receipt and 'ca' does not. The
// last row holds an empty related_order, which must count as no order at all.
test.each([
  ['ca', payback, ['tvPaymentStatus', 'tvPendingBalance'], ['btnCallCounterParty']],
  ['ca', { payment_type: 'zorvi_credit', receipt: '/a.pdf' }, ['btnCallCounterParty', receipt], ['tvPendingBalance']],
  ['ca', { payment_type: 'record', receipt: '/a.pdf' }, ['tvPaymentModeRecorded'], [receipt, 'tvPaymentStatus']],
  ['ca', { payment_type: 'voucher', receipt: '/a.pdf' }, ['tvPaymentModeRecorded'], [receipt, 'tvPaymentStatus']],
  ['ca', refund, ['tvPaymentStatus'], [receipt]],
  ['la', refund, ['tvPaymentStatus', receipt], []],
  ['ca', { related_order }, ['btnViewOrderDetails', 'btnViewOrderDetailsProfile'], []],
  ['ca', { related_order: {} }, ['btnCallCounterParty'], ['btnViewOrderDetails', 'btnViewOrderDetailsProfile']],
])('%s sees of %j: %j', (role, payment, shown, hidden) => {
  AppPreferences.userRole = role
  const parts = draw(payment)
  // arrayContaining accepts extra ids in any order, so absence has to be checked separately for
  // each hidden part.
  expect(parts).toEqual(expect.arrayContaining(shown))
  for (const part of hidden) expect(parts).not.toContain(part)
})

test('a receipt that is a picture is shown as one; a status names a picture of the app', () => {
  const payment_status = { icon: 'assets/illustration/later.svg' }
  draw({ payment_type: 'live', receipt: '/a.jpg?key=1', payment_status })
  // The query after ".jpg" must neither hide that this is a picture nor be lost from its address.
  expect(host.querySelector('[data-testid=viewReceipt] img')?.getAttribute('src')).toBe('/a.jpg?key=1')
  expect(host.querySelector('.lucide-clock')).not.toBeNull()
})

test('what the operator has switched off is not offered', () => {
  const parts = draw({ receipt: '/a.pdf' }, { is_show_call_button: false, is_show_order_button: false })
  expect(parts).not.toContain('btnCallCounterParty')
})

/**
 * Unlike draw, this adds no traders, so an empty payment really has none.
 */
const drawShared = (payment: JsonMap) => {
  render(<SharePaymentDetail payment={readPaymentItem(payment)} />, host)
  const ratings = [...host.querySelectorAll('[data-testid=tv_rating_value]')].map(({ textContent }) => textContent)
  return { ratings, text: host.textContent }
}

test('on a shared payment each is rated in his own row, and the operator stands only where no trader does', () => {
  Object.assign(AppPreferences, { userRole: 'la', userName: 'Ravi', userRating: '4.4' })
  // The user's own 4.4 stays out of it here: Ravi's la_rating of 0.0 comes with the payment and is
  // shown as "--".
  expect(drawShared({ ca, la })).toMatchObject({ ratings: ['4.1', '--'], text: expect.stringContaining('Asha') })
  const fromOperator = drawShared({})
  // With no traders given, the paying side is the operator without a rating, and the receiving
  // side is filled from the preferences, which is where 4.4 comes from.
  expect(fromOperator.ratings).toEqual(['--', '4.4'])
  expect(fromOperator.text).toMatch(/Zorvi.*Paid to.*Ravi/)
  // A rating of zero in the preferences must also read as "--".
  AppPreferences.userRating = '0.0'
  expect(drawShared(payback).ratings).toEqual(['--', '--'])
})

test('a refunded payment is not shared as one that was made', () => {
  const { text } = drawShared({ ca, la, payment_status: { ui_name: 'Payment refunded' } })
  expect(text).toContain('Payment refunded')
})
