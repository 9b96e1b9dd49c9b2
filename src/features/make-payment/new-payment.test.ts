import { beforeEach, expect, test } from 'vitest'
import { readOrder } from '../../backend/orders/order'
import { AppPreferences } from '../../core/app-preferences'
import { switchLanguage } from '../../texts/localization'
import { getCheckoutFailure } from './checkout-failure'
import { NewPayment } from './new-payment'

beforeEach(() => switchLanguage('en'))

const begin = (unsettled: string, { max = 10_000_000, min = 1 } = {}, amountToPay?: number) => {
  Object.assign(AppPreferences, { maxAmountAllowed: max, minAmountAllowed: min })
  const order = readOrder({ total_amount: '30000000.75', unsettled_amount: unsettled })
  return new NewPayment({ source: 'order_detail', order, amountToPay })
}

test.each<[string, ReturnType<typeof begin>, amount: number, pending: number, mistake: string | undefined]>([
  ['all that is due, without its paise', begin('1200.9'), 1200, 0, undefined],
  ['no more than one payment may be', begin('1200', { max: 1000 }), 1000, 200, undefined],
  ['no more than a crore where that is the limit', begin('20000000'), 10_000_000, 10_000_000, undefined],
  ['what he has said already', begin('1200', {}, 500.9), 500, 700, undefined],
  ['not more than is due', begin('1200', {}, 3000), 1200, 0, undefined],
  ['less than may be paid', begin('50', { min: 100 }), 50, 0, 'Amount cannot be less than 100'],
  ['nothing is due', begin('0'), 0, 0, 'Amount cannot be less than 1'],
])('a payment begins with %s', (_, payment, amount, pending, mistake) => {
  expect(payment.amount.value).toBe(amount)
  expect(payment.getPending(amount)).toBe(pending)
  expect(payment.isAmountAllowed.value).toBe(!mistake)
  expect(payment.getMistake(amount)).toBe(mistake)
})

test.each([
  [{ total_amount: '900.5', unsettled_amount: '400' }, 900, 500],
  [{ unsettled_amount: '400' }, undefined, undefined],
])('of %j he reads what it costs and what of that is paid, where it is told', (order, total, paid) => {
  const payment = new NewPayment({ source: 'order_detail', order: readOrder(order) })
  expect([payment.total, payment.paid]).toEqual([total, paid])
})

test('a larger amount than is due is refused with the limit in Indian grouping', () => {
  const payment = begin('150000')
  payment.amountText.value = '1,50,001'
  expect(payment.isAmountAllowed.value).toBe(false)
  expect(payment.getMistake(payment.amount.value)).toBe('Amount cannot exceed 1,50,000')
})

test.each([
  ['{"error":{"description":"The bank is closed"}}', 'The bank is closed'],
  ['{"error":{}}', 'Payment Cancelled!'],
  ['{}', 'Payment Cancelled!'],
  ['Payment Cancelled', 'Payment Cancelled!'],
  ['Socket hang up', 'Payment Failed'],
  ['', 'Payment Failed'],
])('the gateway’s reason %s is told as "%s"', (reason, text) => {
  expect(getCheckoutFailure(reason)).toBe(text)
})
