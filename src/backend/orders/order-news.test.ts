import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { changesInSight, endChange } from '../../core/loading/changes'
import { Loadable } from '../../core/loading/loadable'
import { done, type Outcome } from '../../core/outcome'
import { getOrderDetail } from '../rest-client/orders'
import { type Order, readOrder } from './order'
import { lookUpOrder, orderNews } from './order-news'

vi.mock('../rest-client/orders', () => ({ getOrderDetail: vi.fn() }))

const order = readOrder({ order_id: '7', unsettled_amount: '17000' })
const gone: Outcome<Order> = { status: 'refused', code: 90, message: 'Gone' }

/** The answers come when the test gives them, in any order. */
let answers: ((outcome: Outcome<Order>) => void)[]
const news = vi.fn()
const stops: (() => void)[] = []

beforeEach(() => {
  answers = []
  vi.mocked(getOrderDetail).mockImplementation(() => new Promise((give) => answers.push(give)))
  stops.push(orderNews.listen(news))
})

afterEach(() => {
  for (const stop of stops.splice(0)) stop()
  news.mockClear()
})

test.each([
  ['stands', done(order), { orderId: '7', order }],
  ['is gone', gone, { orderId: '7' }],
])('that an order %s is news, unless he has changed something since it was asked', async (_, outcome, told) => {
  const [look, lateLook] = [lookUpOrder('7'), lookUpOrder('7')]
  answers[0]!(outcome)
  expect(await look).toBe(outcome)
  expect(news.mock.calls).toEqual([[told]])
  endChange()
  answers[1]!(outcome)
  expect(await lateLook).toBe(outcome)
  expect(news).toHaveBeenCalledTimes(1)
})

const changes = {
  'in this window': endChange,
  'in another one': () => window.dispatchEvent(new StorageEvent('storage', { key: 'changed' })),
}

test.each(Object.entries(changes))(
  'after a change %s all that is in sight is asked for once more',
  async (_, change) => {
    const pages = [1, 2, 3].map(() => new Loadable(() => lookUpOrder('7')))
    for (const page of pages) {
      stops.push(changesInSight.subscribe(page.keepCurrent))
      void page.reload()
    }
    change()
    // However slow the line is: each answer comes alone, the oldest first.
    for (let next = 0; next < answers.length && next < 100; next++) {
      answers[next]!(done(order))
      await new Promise((later) => setTimeout(later))
    }
    expect(answers).toHaveLength(6)
    expect(pages.map(({ value }) => value.value)).toEqual([order, order, order])
  },
)
