/*
 * Checks which news of a checkout is still unread once the component that showed it is gone. A
 * failure counts as read if the page was in sight, while a payment that went through stays unread
 * even then.
 */
import { signal } from '@preact/signals'
import { render } from 'preact'
import { act } from 'preact/test-utils'
import { expect, test } from 'vitest'
import { newCheckout, openedCheckouts } from '../../backend/payments/opened-checkouts'
import { AppPreferences } from '../../core/app-preferences'
import { SightContext } from '../../navigation/page-stack'
import { switchLanguage } from '../../texts/localization'
import { UnreadCheckouts } from './checkout-strip'

test.each([
  { lastWord: 'failed', isSeen: true, left: 0 },
  { lastWord: 'failed', isSeen: false, left: 1 },
  { lastWord: 'paid', isSeen: true, left: 1 },
] as const)('whoever leaves the page has read there that it $lastWord, if he has seen it: $isSeen', async (one) => {
  await switchLanguage('en')
  localStorage.clear()
  AppPreferences.userId = '11'
  const checkout = newCheckout({ paymentId: '1', gatewayOrderId: 'order_1', orderId: '7', amount: 500 })
  openedCheckouts.keep(checkout)
  const host = document.createElement('div')
  act(() =>
    render(
      <SightContext.Provider value={signal(one.isSeen ? 1 : 0)}>
        <UnreadCheckouts orderId="7" />
      </SightContext.Provider>,
      host,
    ),
  )
  // Concluded after mounting, so the component must take up the last word while it stands.
  act(() => openedCheckouts.conclude(checkout, one.lastWord))
  expect(host.textContent).toMatch(/^₹500: /)
  // Rendering null unmounts the component, which is when it forgets the failures it has gathered;
  // the count must come after.
  render(null, host)
  expect(openedCheckouts.unread('7')).toHaveLength(one.left)
})
