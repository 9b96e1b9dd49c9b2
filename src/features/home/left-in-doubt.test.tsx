import { render } from 'preact'
import { beforeEach, expect, test, vi } from 'vitest'
import { App } from '../../app'
import { orderWishes } from '../../backend/orders/order-creation'
import { paymentWishes } from '../../backend/payments/payment-creation'
import { AppPreferences } from '../../core/app-preferences'
import type { WishBook } from '../../core/once/wishes'
import { type HomeTabName, homeTabWanted } from '../../navigation/home-intents'
import { pageStack } from '../../navigation/page-stack'
import { switchLanguage } from '../../texts/localization'
import { tellLeftInDoubt } from './left-in-doubt'

const host = document.createElement('div')
const gotIt = () => host.querySelector<HTMLButtonElement>('[data-testid=got_it]')
const tabs: HomeTabName[] = []
homeTabWanted.listen((tab) => void tabs.push(tab))

beforeEach(async () => {
  localStorage.clear()
  AppPreferences.userId = '1'
  await switchLanguage('en')
  tabs.length = 0
  pageStack.openAlone(<p />)
  render(<App />, host)
})

async function readNotice(text: string) {
  const told = tellLeftInDoubt()
  const button = await vi.waitUntil(gotIt)
  expect(host.textContent).toContain(text)
  button.click()
  await told
  await vi.waitUntil(() => !gotIt())
}

const order = { totalAmount: '125000' }
const payment = { amount: 4000 }

test.each<[kind: string, book: object, wish: object, tab: HomeTabName, text: string]>([
  ['an order', orderWishes, order, 'orders', '₹1,25,000The order may have been saved'],
  ['a payment that he has written down', paymentWishes.record, payment, 'payments', '₹4,000The payment may have'],
  ['a payment from his credit line', paymentWishes.credit, payment, 'payments', '₹4,000The payment may have'],
])(
  '%s that was being sent when its page went is named once, where it would stand',
  async (_, anyBook, wish, tab, text) => {
    const book = anyBook as WishBook<object>
    const sent = { key: 'k', sentAt: Date.now(), isInDoubt: true }
    book.set({ ...wish, partyId: 'of yesterday' }, { ...sent, sentAt: Date.now() - 3_700_000 })
    book.set(wish, sent)
    await readNotice(text)
    await tellLeftInDoubt()
    expect(tabs).toEqual([tab])
    expect(book.get(wish)?.isInDoubt).toBe(true)
    // It has gone out again, and its page went once more.
    book.set(wish, { ...book.get(wish)!, sentAt: Date.now() + 1 })
    await readNotice(text)
  },
)
