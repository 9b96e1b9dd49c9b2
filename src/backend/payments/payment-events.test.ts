import { expect, test, vi } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import type { JsonMap } from '../../core/json-readers'
import { sendGlobalEvent } from '../../platform/analytics'
import { paymentScreenLoadEvent } from './payment-events'
import { readPaymentItem } from './payment-item'

vi.mock('../../platform/analytics', () => ({ sendGlobalEvent: vi.fn() }))

test.each<[JsonMap, JsonMap]>([
  [{ payment_type: 'record', raw_payment_mode: 'Cash', mode: 'Cash' }, { mode_of_payment: 'recorded_cash' }],
  [{ payment_type: 'live', mode: 'NEFT' }, { mode_of_payment: 'neft' }],
  [{ payment_type: 'live' }, { mode_of_payment: 'null', payment_status: null }],
  [{ id: '#PAY-0012/a' }, { payment_id: 'PAY0012a' }],
  [{ payment_status: { default_ui_name: 'Paid' } }, { payment_status: 'paid' }],
  [{ ca: { user_id: '1' }, la: { user_id: '2' } }, { counterparty_userid: '2' }],
])('the operator hears of a payment %j that %j', (payment, told) => {
  AppPreferences.userRole = 'ca'
  paymentScreenLoadEvent(null, readPaymentItem(payment))
  expect(vi.mocked(sendGlobalEvent).mock.lastCall).toEqual([
    'app_payments_details_screen',
    'PAGE_LOAD',
    expect.objectContaining(told),
  ])
})
