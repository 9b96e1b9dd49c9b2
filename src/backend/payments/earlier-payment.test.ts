import { expect, it, vi } from 'vitest'
import { Creation } from '../../core/once/creation'
import { WishBook } from '../../core/once/wishes'
import type { Outcome } from '../../core/outcome'
import { askAboutEarlier } from './earlier-payment'

it.each<{ look: Outcome<never>; isSent: true | undefined }>([
  { look: { status: 'failed' }, isSent: true },
  { look: { status: 'ended' }, isSent: undefined },
])('a payment whose earlier one can not be looked for ($look.status) goes out: $isSent', async ({ look, isSent }) => {
  const wish = { amount: 5000 }
  const book = new WishBook<typeof wish>('payment')
  book.set(wish, { key: 'k', sentAt: Date.now(), known: [], isInDoubt: true })
  const creation = new Creation<typeof wish, never>({ create: vi.fn(), list: async () => look, idOf: String }, book)
  const page = { wait: <Result>(work: Promise<Result>) => work, askForAnother: vi.fn() }
  expect(await askAboutEarlier(creation, wish, page)).toBe(isSent)
})
