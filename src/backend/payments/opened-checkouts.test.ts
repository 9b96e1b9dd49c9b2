import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import { isInForeground } from '../../core/foreground'
import { renewSession } from '../../core/session'
import { newCheckout, openedCheckouts } from './opened-checkouts'

const open = () => {
  const checkout = newCheckout({ paymentId: '1', gatewayOrderId: 'order_1', orderId: '7', amount: 5000 })
  openedCheckouts.keep(checkout)
  return checkout
}

beforeEach(() => {
  localStorage.clear()
  AppPreferences.userId = '11'
})

afterEach(() => {
  isInForeground.value = true
})

it('what he is told while he is in another app stays unread until he is back', () => {
  const checkout = open()
  openedCheckouts.conclude(checkout, 'paid')
  isInForeground.value = false
  openedCheckouts.forget(checkout)
  expect(openedCheckouts.unread('7')).toHaveLength(1)
  isInForeground.value = true
  expect(openedCheckouts.all()).toEqual([])
})

it('what another trader finds on the phone was not read by the one who has paid', () => {
  const checkout = open()
  openedCheckouts.conclude(checkout, 'paid')
  isInForeground.value = false
  openedCheckouts.forget(checkout)
  AppPreferences.userId = '12'
  isInForeground.value = true
  AppPreferences.userId = '11'
  expect(openedCheckouts.unread('7')).toHaveLength(1)
})

it('a failure that he has read is kept for the back end alone, and comes back to him only as a payment', () => {
  for (const [lastWord, left] of [
    ['failed', 0],
    ['paid', 1],
  ] as const) {
    const checkout = openedCheckouts.end(open(), { kind: 'failed', reason: '' })
    openedCheckouts.forget(checkout)
    expect(openedCheckouts.all()).toHaveLength(1)
    openedCheckouts.conclude(checkout, lastWord)
    expect(openedCheckouts.unread('7')).toHaveLength(left)
    expect(openedCheckouts.all()).toHaveLength(left)
  }
})

it('no page of the gateway opens for a trader whose session ends while the phone notes the checkout', async () => {
  vi.stubGlobal('indexedDB', { open: () => ({}) })
  const checkout = newCheckout({ paymentId: '1', gatewayOrderId: 'order_1', amount: 5000 })
  const beginning = openedCheckouts.begin(checkout)
  expect(openedCheckouts.inDoubt()).toEqual([checkout])
  renewSession()
  AppPreferences.userId = ''
  expect(await beginning).toBe(false)
  AppPreferences.userId = '11'
  expect(openedCheckouts.all()).toEqual([])
  vi.unstubAllGlobals()
})
