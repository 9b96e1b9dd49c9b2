import { expect, test, vi } from 'vitest'
import { newCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { AppPreferences } from '../../core/app-preferences'
import { pageStack } from '../../navigation/page-stack'
import { fillIn } from '../../navigation/until-quiet'
import { settleLeft } from './checkouts-left'

vi.mock('../../backend/payments/checkout-settlement', () => ({ settleCheckout: async () => 'taken' }))

test('what has failed is told once he has left the form that he fills in, and until he has read it', async () => {
  AppPreferences.userId = '11'
  const checkout = newCheckout({ paymentId: '1', gatewayOrderId: 'order_1', orderId: '7', amount: 500 })
  openedCheckouts.keep(checkout)
  openedCheckouts.conclude(checkout, 'failed')
  pageStack.openAlone(<p>Home</p>)
  const form = pageStack.open(<input />)
  fillIn(form)
  await settleLeft()
  expect(pageStack.top).toBe(form)

  form.close()
  for (const [answer, left] of [
    [undefined, 1],
    [true, 0],
  ] as const) {
    const isTold = settleLeft()
    expect(pageStack.top?.options.kind).toBe('dialog')
    pageStack.top?.close(answer)
    await isTold
    expect(openedCheckouts.unread('7')).toHaveLength(left)
  }
})

test('once money on its way has arrived, he no longer reads that it is on its way', async () => {
  const checkout = newCheckout({ paymentId: '2', gatewayOrderId: 'order_2', amount: 500 })
  openedCheckouts.keep(checkout)
  pageStack.openAlone(<p>Home</p>)
  void settleLeft()
  await vi.waitFor(() => expect(pageStack.pages.value).toHaveLength(2))
  const onItsWay = pageStack.top
  openedCheckouts.conclude(checkout, 'paid')
  void settleLeft()
  expect(pageStack.pages.value).toHaveLength(2)
  expect(pageStack.top).not.toBe(onItsWay)
})

test('what he is told of a checkout closes unread below the page to which he goes on', async () => {
  const checkout = newCheckout({ paymentId: '3', gatewayOrderId: 'order_3', orderId: '7', amount: 500 })
  openedCheckouts.keep(checkout)
  openedCheckouts.conclude(checkout, 'failed')
  pageStack.openAlone(<p>Home</p>)
  const isTold = settleLeft()
  await vi.waitFor(() => expect(pageStack.top?.options.kind).toBe('dialog'))
  const payment = pageStack.open(<p>Payment</p>)
  await isTold
  payment.close()
  expect(pageStack.pages.value).toHaveLength(1)
  expect(openedCheckouts.unread('7')).toHaveLength(1)
})
