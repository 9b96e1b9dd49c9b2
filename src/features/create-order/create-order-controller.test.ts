import { beforeEach, expect, it, vi } from 'vitest'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { readUserProfileData } from '../../backend/records/user-profile-data'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { rememberKeyed } from '../../core/once/keyed-services'
import { switchLanguage } from '../../texts/localization'
import { CreateOrderController } from './create-order-controller'

const commodity = (id: number, name: string) => ({ id, commodity_name: { default_lang: name } })
const district = (city: string) => ({ city_name: { default_lang: city }, state_name: { default_lang: 'Maharashtra' } })
const party = readUserAgentModel({ user_id: '2', first_name: 'Ravi', district: district('Nashik') })
const profile = { user_id: '1', district: district('Pune'), business_items: [commodity(5, 'Onion')] }

const all = vi.hoisted(() => ({
  getCommoditiesList: async () => [{ id: 9, imageUrl: '', categoryMap: {}, commodityMap: {} }],
}))
vi.mock('../../backend/commodity-cache', () => all)

const server = vi.fn<(url: string, request: { body: string }) => Promise<Response>>()
vi.stubGlobal('fetch', server)

beforeEach(async () => {
  await switchLanguage('en')
  AppPreferences.userRole = 'ca'
  UserProfileSingleton.userData.value = readUserProfileData(profile)
  server.mockReset()
  rememberKeyed('APP')
  server.mockImplementation(async () => new Response('{"response_code": 80, "data": {"order_id": "ZO7", "id": 7}}'))
})

it.each([
  { totalAmount: '1,25,000', date: '2024-03-05', isComplete: true },
  { totalAmount: '1', date: '2024-03-05', isComplete: true },
  { totalAmount: '1,00,00,000', date: '2024-03-05', isComplete: true },
  { totalAmount: '1,00,00,001', date: '2024-03-05', isComplete: false },
  { totalAmount: '500-', date: '2024-03-05', isComplete: false },
  { totalAmount: '0', date: '2024-03-05', isComplete: false },
  { totalAmount: '', date: '2024-03-05', isComplete: false },
  { totalAmount: '500', date: '', isComplete: false },
  { totalAmount: '500', date: '2024-03-05', without: 'commodity', isComplete: false },
])('is ready to be sent: %j', ({ totalAmount, date, without, isComplete }) => {
  if (without) UserProfileSingleton.userData.value = readUserProfileData({ ...profile, business_items: [] })
  const controller = new CreateOrderController({ source: 'home' })
  controller.totalAmount.value = totalAmount
  controller.date.value = date
  expect(controller.isComplete.value).toBe(isComplete)
})

it.each([
  { opener: {}, own: [commodity(5, 'Onion')], id: 5 },
  { opener: { commodityId: '9' }, own: [commodity(5, 'Onion')], id: 9 },
  { opener: { commodityId: '77' }, own: [commodity(5, 'Onion')], id: undefined },
  { opener: { commodityId: '' }, own: [commodity(5, 'Onion')], id: undefined },
  { opener: { commodityId: '9' }, own: [], id: undefined },
])('proposes a commodity: %j', async ({ opener, own, id }) => {
  UserProfileSingleton.userData.value = readUserProfileData({ ...profile, business_items: own })
  const controller = new CreateOrderController({ source: 'dsfeed', ...opener })
  await controller.load()
  expect(controller.commodity.value?.id).toBe(id)
  if (!id) return
  UserProfileSingleton.userData.value = readUserProfileData({ ...profile, business_items: [commodity(6, 'Potato')] })
  expect(controller.commodity.value?.id).toBe(id)
})

it.each([
  [
    'ca',
    { ca_id: '1', la_id: '2', received_date: '2024-03-05' },
    { source: 'Nashik, Maharashtra', destination: 'Pune, Maharashtra' },
  ],
  [
    'la',
    { ca_id: '2', la_id: '1', dispatch_date: '2024-03-05' },
    { source: 'Pune, Maharashtra', destination: 'Nashik, Maharashtra' },
  ],
])('a trader of the side "%s" sends who buys, who supplies, and from where to where', async (role, sides, places) => {
  AppPreferences.userRole = role
  const controller = new CreateOrderController({ source: 'dsfeed', userAgentModel: party, postId: 'p1' })
  controller.totalAmount.value = '01,25,000.'
  controller.date.value = '2024-03-05'
  expect(controller.places.value).toEqual(places)
  expect(await Promise.all([controller.createOrder(), controller.createOrder()])).toMatchObject([
    { status: 'done' },
    undefined,
  ])
  expect(server).toHaveBeenCalledTimes(1)
  const [url, { body }] = server.mock.calls[0]!
  expect(url).toContain('source=dsfeed')
  expect(JSON.parse(body)).toEqual({
    ...sides,
    creator_role: role,
    commodity: '5',
    total_amount: '125000',
    post_id: 'p1',
    ezorvi_link: null,
    ezorvi_type: null,
    logistics: null,
  })
})
