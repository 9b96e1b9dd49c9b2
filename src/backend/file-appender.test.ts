/*
 * Runs a FileAppender against a fake record that keeps the files but loses its first answer, and
 * checks that each file ends up there once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { finish } from '../../sandbox/bad-connection'
import { WishBook } from '../core/once/wishes'
import { done, type Outcome } from '../core/outcome'
import { FileAppender } from './file-appender'

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }))
afterEach(() => void vi.useRealTimers())

test('a receipt whose answer was lost is found again, however its address is signed, and is not sent twice', async () => {
  const held: string[] = []
  const answers: Outcome<void>[] = [{ status: 'unanswered' }]
  const receipts = new FileAppender(
    {
      toBatch: (urls) => urls,
      send: async (batch, isMissing) => {
        // Stored before the answer is chosen, so /1.jpg is on the record although the first call
        // reports `unanswered`.
        held.push(...batch.filter(isMissing))
        return answers.shift() ?? done(undefined)
      },
      list: async () => done(held.map((url) => `https://files.example${url}?signed=${Date.now()}`)),
    },
    new WishBook<readonly string[]>('receipts'),
  )
  expect(await finish(receipts.updateImages(['/1.jpg']))).toMatchObject({ status: 'done' })
  // /1.jpg is known to be held by now, so only /2.jpg goes out, as a new batch.
  expect(await finish(receipts.updateImages(['/1.jpg', '/2.jpg']))).toMatchObject({ status: 'done' })
  expect(held).toEqual(['/1.jpg', '/2.jpg'])
})
