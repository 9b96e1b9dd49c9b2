import { beforeEach, expect, it, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { mergeOrders, readOrder } from '../../backend/orders/order'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { storedUpload } from '../../core/upload-list'
import { switchLanguage } from '../../texts/localization'
import { NewOrderPaymentController } from './new-order-payment-controller'

const sandbox = createSandbox()
const onion = { id: 2, name: 'Onion', url: '' }
const place = (id: string, city: string) => ({ district_id: id, city_name: { default_lang: city } })

beforeEach(async () => {
  localStorage.clear()
  vi.stubGlobal('fetch', sandbox.fetch)
  await switchLanguage('en')
  await sandbox.call('DELETE', 'rules')
  UserProfileSingleton.userData.value = undefined
})

let mobile = 9_700_000_000

/** A form in which everything is filled in, and the counterparty with whom the order is. */
async function fillIn(role: 'ca' | 'la', day?: string) {
  const own = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role })
  const other = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: role === 'ca' ? 'la' : 'ca' })
  Object.assign(AppPreferences, { apiToken: own.token, userId: own.user_id, userRole: role })
  await sandbox.call('DELETE', 'requests')
  const controller = new NewOrderPaymentController({ favourites: [onion] })
  controller.chooseCounterparty(readUserAgentModel({ user_id: other.user_id, first_name: 'Ravi' }))
  controller.amounts.total.value = '1,25,000'
  controller.amounts.amountNow.value = '30,000'
  if (day) controller.date.value = day
  return controller
}

/** The phone has thrown its page away. */
function openAgain({ kept }: NewOrderPaymentController) {
  vi.spyOn(navigator, 'locks', 'get').mockReturnValue({ request: async () => {} } as never)
  return new NewOrderPaymentController({ favourites: [onion], kept: JSON.parse(JSON.stringify(kept.content)) })
}

const sent = async (operation: string) =>
  ((await sandbox.call('GET', 'requests')) as { operation?: string; body: { variables: { input: object } } }[]).filter(
    (request) => request.operation === operation,
  )

const creating = { service: 'GRAPHQL', operation: 'createOrder', times: 1 }
const reading = { service: 'GRAPHQL', operation: 'getOrderDetails', times: 1 }
const withoutId = { data: { getOrderDetails: { order_id: null } } }
const withoutAmounts = { data: { getOrderDetails: { total_amount: null, unsettled_amount: null } } }

it.each([
  { name: 'nothing goes wrong', rules: [], taps: 1 },
  { name: 'the answer is lost', rules: [{ ...creating, lost: true }], taps: 1 },
  { name: 'its amounts are not named', rules: [{ ...reading, reply: withoutAmounts }], taps: 1 },
  { name: 'its id is not repeated', rules: [{ ...reading, reply: withoutId }], taps: 1 },
  { name: 'it can not be read at first', rules: [{ ...reading, status: 500 }], taps: 2 },
])('an order for which a trader pays exists once, and comes with all that its payment needs: $name', async (trial) => {
  const controller = await fillIn('ca')
  for (const rule of trial.rules) await sandbox.call('POST', 'rules', rule)
  for (let tap = 1; tap < trial.taps; tap++) {
    expect((await controller.createOrder())?.status).not.toBe('done')
    expect([controller.state.value, controller.notice.value]).toEqual(['created', 'created'])
  }
  const creationsBefore = (await sent('createOrder')).length
  const created = await controller.createOrder()
  expect(created).toMatchObject({
    status: 'done',
    value: { totalAmount: '125000', balanceAmount: '125000', isNew: true, la: { firstName: 'Ravi' } },
  })
  // A later answer may leave out what it costs.
  const later = created?.status === 'done' && mergeOrders(created.value, readOrder({ order_id: '7' }))
  expect(later).toMatchObject({ totalAmount: '125000' })
  if (trial.taps > 1) expect(await sent('createOrder')).toHaveLength(creationsBefore)
  const orders = await fetch(
    `/services/app/v2/order/paginated/individual/order?cp_id=${controller.counterparty.value?.userId}&page=1`,
    { headers: { authorization: `Token ${AppPreferences.apiToken}` } },
  )
  expect(await orders.json()).toMatchObject({ data: { count: 1 } })
})

it.each([
  { name: 'is of the day on which it is sent', picked: undefined, day: '2024-03-06' },
  { name: 'keeps the day that he has picked', picked: '2024-03-01', day: '2024-03-01' },
])('an order whose form lay open overnight $name', async ({ picked, day }) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-03-05T20:00:00+05:30') })
  const controller = await fillIn('ca', picked)
  vi.setSystemTime(new Date('2024-03-06T05:00:00+05:30'))
  await controller.createOrder()
  expect((await sent('createOrder'))[0]?.body.variables.input).toMatchObject({ order_date: day })
  vi.useRealTimers()
})

it.each([
  { name: 'is of the day on which it opens again', picked: undefined, day: '2024-03-06' },
  { name: 'keeps the day that he has picked', picked: '2024-03-01', day: '2024-03-01' },
])('an order whose page the phone has thrown away overnight $name', async ({ picked, day }) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-03-05T20:00:00+05:30') })
  const controller = await fillIn('ca', picked)
  vi.setSystemTime(new Date('2024-03-06T05:00:00+05:30'))
  expect(openAgain(controller).date.value).toBe(day)
  vi.useRealTimers()
})

it.each([
  { role: 'ca', sides: ['12', '11'] },
  { role: 'la', sides: ['11', '12'] },
] as const)('a trader of the side "$role" sends from where to where, and only what is stored', async (trial) => {
  const controller = await fillIn(trial.role, '2024-03-05')
  const party = readUserAgentModel({ user_id: controller.counterparty.value?.userId, district: place('12', 'Nashik') })
  UserProfileSingleton.userData.value = { district: { ...party.district, districtId: '11' } } as never
  const isBuyer = trial.role === 'ca'
  controller.choosePlace(isBuyer ? 'source' : 'destination', { ...party.district!, districtId: '99' })
  controller.chooseCounterparty(party)
  controller.photos.updateImages([storedUpload('http://store/1.jpg'), { id: -1, url: '', state: 'failed' }])
  await controller.createOrder()
  const [source_district_id, target_district_id] = trial.sides
  expect((await sent('createOrder'))[0]?.body.variables.input).toMatchObject({
    source_district_id,
    target_district_id,
    images: ['http://store/1.jpg'],
    total_amount: 125000,
    order_date: '2024-03-05',
    order_source: 'payment',
  })
})

it.each([
  { total: '1,25,000', amountNow: '1,25,000', isComplete: true },
  { total: '1,25,000', amountNow: '1,25,001', isComplete: false, mistake: 'Amount cannot exceed 1,25,000' },
  { total: '1,00,00,001', amountNow: '1', isComplete: false },
  { total: '1,25,000', amountNow: '', isComplete: false },
  { total: '1,25,000', amountNow: '0', isComplete: false, mistake: 'Amount cannot be less than 1' },
  { total: '', amountNow: '500', isComplete: false },
])('nobody pays more than the order costs: $amountNow of $total', ({ total, amountNow, isComplete, mistake }) => {
  const controller = new NewOrderPaymentController({
    favourites: [onion],
    counterparty: readUserAgentModel({ user_id: '2' }),
  })
  const stop = controller.follow()
  controller.amounts.amountNow.value = amountNow
  controller.amounts.total.value = total
  expect([controller.isComplete.value, controller.mistakes.amountNow.value]).toEqual([isComplete, mistake])
  stop()
})

it('an amount that will not do says so also where the form opens again with it', async () => {
  const controller = await fillIn('ca')
  controller.amounts.total.value = '2,00,00,000'
  const again = openAgain(controller)
  again.follow()()
  expect(again.mistakes.total.value).toBe('Amount cannot exceed 1,00,00,000')
})

it('offers the commodities that he deals in, and takes the only one', () => {
  const choices = [[], [onion], [onion, { id: 3, name: 'Potato', url: '' }]].map(
    (favourites) => new NewOrderPaymentController({ favourites }).commodity.value,
  )
  expect(choices.map((commodity) => commodity?.id)).toEqual([undefined, onion.id, undefined])
})
