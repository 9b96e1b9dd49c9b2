/*
 * Checks which list the controller shows, and what it tells, as lists load, fail or turn out
 * empty. The back end is replaced by a table of order ids for each counterparty, and analytics by
 * a mock whose calls are read back. Each test opens a controller through `open`, which also starts
 * following it, and then loads the first list itself.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { readOrder } from '../../backend/orders/order'
import { orderNews } from '../../backend/orders/order-news'
import { getUnpaidOrders } from '../../backend/payments/payment-graph-repo'
import { readUserAgentModel, type UserAgentModel } from '../../backend/records/user-agent-model'
import { endChange } from '../../core/loading/changes'
import { done } from '../../core/outcome'
import { sendGlobalEvent } from '../../platform/analytics'
import { UnpaidOrdersController } from './unpaid-orders-controller'

vi.mock('../../backend/payments/payment-graph-repo', () => ({ getUnpaidOrders: vi.fn() }))
vi.mock('../../platform/analytics', () => ({ sendGlobalEvent: vi.fn() }))

const [ravi, nobody, cutOff] = ['ravi', 'nobody', 'cutOff'].map((user_id) => readUserAgentModel({ user_id })) as [
  UserAgentModel,
  UserAgentModel,
  UserAgentModel,
]

/**
 * `nobody` does get a row from the back end, but one of 0.75 rupees, which the list leaves out.
 * `cutOff` has no entry on purpose.
 */
const openWith: Record<string, string[]> = { all: ['a', 'b', 'c', 'rest'], ravi: ['b'], nobody: ['rest'] }

/** Of the last one only paise are left. */
const openOrder = (order_id: string) => readOrder({ order_id, unsettled_amount: order_id === 'rest' ? '0.75' : '900' })

beforeEach(() => {
  // The mock is shared by the tests, so calls left from an earlier one would show up in
  // `pageLoads`.
  vi.mocked(sendGlobalEvent).mockClear()
  vi.mocked(getUnpaidOrders).mockImplementation(async (_page, _rowsBefore, counterparty) => {
    const ids = openWith[counterparty?.userId ?? 'all']
    // A counterparty missing from the table stands for a lost connection, which differs from a
    // list that is empty.
    if (!ids) return { status: 'offline' }
    return done({ rows: ids.map(openOrder), total: ids.length, isLast: true })
  })
})

function open(counterparty?: UserAgentModel) {
  const controller = new UnpaidOrdersController(counterparty, 'payment_listing')
  const told: string[] = []
  controller.nothingUnpaid.listen(({ userId }) => told.push(userId))
  controller.follow()
  // Gives the user id of the counterparty first, undefined for the list of all, and then the ids
  // of the orders listed.
  const look = () => {
    const { counterparty: party, orders } = controller.shown.peek()
    return [party?.userId, ...orders.rows.peek().map(({ orderId }) => orderId)]
  }
  return { controller, told, look }
}

/** From where the trader came to each list, and whose orders it held. */
const pageLoads = () =>
  vi.mocked(sendGlobalEvent).mock.calls.map(([, , properties]) => [properties?.source_page, properties?.agent_id])

test('whose orders are shown changes only when the others are there', async () => {
  const { controller, told, look } = open()
  const show = async (counterparty?: UserAgentModel) => {
    const outcome = await controller.load(counterparty)
    if (outcome.status === 'done') controller.show(outcome.value)
    return outcome.status
  }
  await controller.shown.peek().orders.reload()
  expect(await show(cutOff)).toBe('offline')
  await show(nobody)
  // The load for `nobody` succeeds, yet its list is empty: it is told and the list of all stays.
  expect([look(), told]).toEqual([[undefined, 'a', 'b', 'c'], ['nobody']])
  await show(ravi)
  await show(cutOff)
  await show(nobody)
  // Neither the failed load nor the empty one has replaced the list of `ravi`.
  expect(look()).toEqual(['ravi', 'b'])
  await show()
  expect(look()).toEqual([undefined, 'a', 'b', 'c'])
  // Five further loads were asked for, but only the lists that were shown with rows are counted,
  // each once.
  expect(pageLoads()).toEqual([
    ['payment_listing', null],
    ['agent_list_picker', 'ravi'],
    ['unsettled_order_list', null],
  ])
})

test('opened for a counterparty with whom nothing is unpaid, the list says so and shows all others', async () => {
  const { controller, told, look } = open(nobody)
  await controller.shown.peek().orders.reload()
  // The list of all is loaded by the controller without anyone awaiting it, so its rows come some
  // time after the first reload ends.
  await vi.waitFor(() => expect(look()).toEqual([undefined, 'a', 'b', 'c']))
  expect(told).toEqual(['nobody'])
})

test('where only paise are left it is as if no order were open', async () => {
  vi.mocked(getUnpaidOrders).mockResolvedValue(done({ rows: [openOrder('rest')], total: 1, isLast: true }))
  const { controller, told } = open()
  const noneAtAll = vi.fn()
  controller.noneAtAll.listen(noneAtAll)
  await controller.shown.peek().orders.reload()
  expect([noneAtAll.mock.calls.length, told]).toEqual([1, []])
})

test('an order stays in the list while nobody tells what is left to pay since he has changed something', async () => {
  const { controller, look } = open()
  await controller.shown.peek().orders.reload()
  endChange()
  // This order carries no unsettled amount, so its balance is unknown, which is not the same as
  // paid.
  orderNews.emit({ orderId: 'b', order: readOrder({ order_id: 'b' }) })
  expect(look()).toEqual([undefined, 'a', 'b', 'c'])
  orderNews.emit({ orderId: 'b', order: readOrder({ order_id: 'b', unsettled_amount: '0' }) })
  expect(look()).toEqual([undefined, 'a', 'c'])
})
