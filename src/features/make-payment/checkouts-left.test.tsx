import { expect, test } from 'vitest'
import { newCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { AppPreferences } from '../../core/app-preferences'
import { pageStack } from '../../navigation/page-stack'
import { fillIn } from '../../navigation/until-quiet'
import { settleLeft } from './checkouts-left'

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
