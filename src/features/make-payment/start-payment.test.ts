/*
 * Runs `payForOrder` against the sandbox back end and looks at the order with which a page would
 * have been opened. Every test gets a new supplier, a new buyer and one order of 21000 between
 * them. `pay` then lets the next look at the order's details give a prepared answer, so that each
 * test decides what the list knows and what the order says of itself.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { getOrderList } from '../../backend/orders/order-graph-repo'
import { createOrder } from '../../backend/rest-client/orders'
import { AppPreferences } from '../../core/app-preferences'
import { endChange } from '../../core/loading/changes'
import { openScreen } from '../../navigation/open-screen'
import { payForOrder } from './start-payment'

vi.mock('../../navigation/open-screen')

const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)
const looking = { service: 'APP', path: '/order/details/*' }
/**
 * Counted up for each trader, so no number comes twice: the first test takes 9500000000 and
 * 9500000001, the second the next two.
 */
let mobile = 9_500_000_000
let supplierId = ''

beforeEach(async () => {
  // A rule that a test left unused would otherwise answer in the next one.
  await sandbox.call('DELETE', 'rules')
  // The reset drops the calls of the test before, but also the return value, which therefore has
  // to be set again.
  vi.mocked(openScreen)
    .mockReset()
    .mockReturnValue({ closed: Promise.resolve(true) } as never)
  const supplier = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'la' })
  const buyer = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca' })
  // The buyer is the one signed in from here on; the order below is created and listed as his.
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyer.user_id, userRole: 'ca' })
  supplierId = supplier.user_id
  const sides = { ca_id: buyer.user_id, la_id: supplierId, creator_role: 'ca' }
  await createOrder({ ...sides, commodity: '2', received_date: '2024-03-05', total_amount: '21000' }, 'home')
})

async function listOrder() {
  const outcome = await getOrderList(1, 0, 'desc')
  if (outcome.status !== 'done') throw new Error(outcome.status)
  // The buyer is new and has a single order, so the first row is the one just created.
  return outcome.value.rows[0]!
}

/**
 * The default for `order` is evaluated with the call, so the list is already being read when the
 * rule is sent. `change` runs after that read and before the payment, which is where a change
 * makes the list outdated. The result has one order for each page opened, and is empty when none
 * was.
 */
const pay = async (answer: object, order = listOrder(), change = () => {}) => {
  await sandbox.call('POST', 'rules', { ...looking, times: 1, reply: { data: answer } })
  const read = await order
  change()
  await payForOrder({ source: 'order_list', order: read })
  return vi.mocked(openScreen).mock.calls.map(([, props]) => (props as { order: unknown }).order)
}

test.each([
  ['the supplier', { la: null }],
  ["the supplier's id", { la: { user_id: null } }],
  ['what is due', { unsettled_amount: null }],
  ['its own id', { order_id: null }],
])('he pays the supplier whom he has read what he has read, where the order names not again %s', async (_, answer) => {
  expect(await pay(answer)).toMatchObject([{ la: { userId: supplierId }, balanceAmount: '21000' }])
})

test('what the order says of itself is newer than the list', async () => {
  expect(await pay({ unsettled_amount: '9000' })).toMatchObject([{ balanceAmount: '9000' }])
})

test('nobody is paid whose id is unknown, and nothing of which he may have paid a part since', async () => {
  const stranger = listOrder().then((order) => ({ ...order, la: undefined }))
  expect(await pay({ la: null }, stranger)).toEqual([])
  // The list still says 21000, but something has changed since it was read, so that amount may not
  // fill the gap.
  expect(await pay({ unsettled_amount: null }, listOrder(), endChange)).toEqual([])
})
