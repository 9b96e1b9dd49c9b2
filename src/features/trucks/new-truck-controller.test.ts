import { beforeEach, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { readCommodityPickerModel } from '../../backend/records/commodity-picker-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { takeOverTruckConfig } from '../../backend/trucks/truck-config'
import { AppPreferences } from '../../core/app-preferences'
import { formattedDateFromDateTime, yyyyMMdd } from '../../core/dates'
import { NewTruckController } from './new-truck-controller'

const sandbox = createSandbox()
const fetched = vi.fn(sandbox.fetch)

async function signIn(role: 'ca' | 'la') {
  const body = JSON.stringify({ mobile: '9876543210', role })
  const trader = await (await sandbox.fetch('/sandbox/traders', { method: 'POST', body })).json()
  Object.assign(AppPreferences, { apiToken: trader.token, userId: trader.user_id, userRole: role })
  UserProfileSingleton.userData.value = undefined
}

const open = (config: object = {}) => new NewTruckController(takeOverTruckConfig({ getLogisticConfig: config }))

beforeEach(() => {
  vi.stubGlobal('fetch', fetched)
  fetched.mockClear()
})

const dayIn = (days: number) => formattedDateFromDateTime(new Date(Date.now() + days * 86_400_000), yyyyMMdd)
const momentIn = (days: number) => String(Date.now() + days * 86_400_000)

test.each([
  { name: 'names no day', next: undefined, first: 0 },
  { name: 'names what is no day', next: 'tomorrow', first: 0 },
  { name: 'was kept overnight', next: momentIn(-1), first: 0 },
  { name: 'names a later day', next: momentIn(3), first: 3 },
])('the first day for a truck, where the configuration $name', ({ next, first }) => {
  const { date, firstDay, isFreeToday } = open({ next_available_booking_date: next })
  expect([date.value, firstDay.value, isFreeToday.value]).toEqual([dayIn(first), dayIn(first), first === 0])
})

test('after a night, a truck is offered for no day that is refused by now', async () => {
  await signIn('la')
  const controller = open({ next_available_booking_date: String(Date.now() - 1) })
  void controller.load()
  await vi.waitFor(() => expect([controller.firstDay.value, controller.date.value]).toEqual([dayIn(1), dayIn(1)]))
})

test.each(['ca', 'la'] as const)('a truck is complete once all of it is chosen, and served (%s)', async (role) => {
  await signIn(role)
  const controller = open({ is_location_serviceable: false })
  const [own, other] = role === 'la' ? (['source', 'destination'] as const) : (['destination', 'source'] as const)
  await controller.load()
  await vi.waitFor(() => expect(controller.variants.value.value).toHaveLength(8))
  const home = controller.places[own].value!
  expect([home.districtId !== '', controller.places[other].value, controller.unserved.value]).toEqual([
    true,
    undefined,
    own,
  ])

  controller.variant.value = controller.variants.value.value![0]
  controller.commodity.value = readCommodityPickerModel({ id: 2 })
  controller.choosePlace(other, { ...home, districtId: '' })
  controller.choosePlace(own, home)
  expect(controller.isComplete.value).toBe(false)
  controller.choosePlace(other, { ...home, districtId: '101' })
  expect(controller.isComplete.value).toBe(true)
})

test('the back end is told of every day that is looked at', async () => {
  await signIn('la')
  const controller = open()
  const stop = controller.watch()
  controller.date.value = '2040-03-05'
  const asked = () =>
    fetched.mock.calls.flatMap(([address]) => {
      const { pathname, searchParams } = new URL(String(address), 'http://localhost')
      return pathname.endsWith('/logistic/slots') ? Number(searchParams.get('datetime')) : []
    })
  await vi.waitFor(() => expect(asked()).toHaveLength(2))
  stop()
  expect(Math.abs(asked()[0]! - Date.now())).toBeLessThan(60_000)
  expect(asked()[1]).toBe(Date.parse('2040-03-05T00:00+05:30'))
})
