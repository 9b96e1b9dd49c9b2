import { beforeEach, expect, it, vi } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { readCommodityPickerModel } from '../../backend/records/commodity-picker-model'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { readUserProfileData } from '../../backend/records/user-profile-data'
import { AppPreferences } from '../../core/app-preferences'
import { rememberKeyed } from '../../core/once/keyed-services'
import { switchLanguage } from '../../texts/localization'
import { ConfirmController } from './confirm-controller'
import { EZorviDraft } from './e-zorvi-draft'

const server = vi.fn<(url: string, request: { body: string }) => Promise<Response>>()
vi.stubGlobal('fetch', server)

const reply = (data: object) => new Response(JSON.stringify({ response_code: 80, data }))
const bills = () => server.mock.calls.filter(([url]) => url.includes('/create/ezorvi'))
const orders = () => server.mock.calls.filter(([url]) => url.includes('/create/new'))

function makeDraft(day = '2024-03-05') {
  const kilogram = { id: 3, value: 'Kg' }
  const draft = new EZorviDraft('bilti', {
    config: readEZorviDynamicDataModel({ quantity_units: [kilogram] }),
    creator: readUserProfileData({ user_id: '1' })!,
  })
  draft.party.value = readUserAgentModel({ user_id: '2' })
  draft.commodity.value = readCommodityPickerModel({ id: 5 })
  draft.date.value = day
  draft.addLot({ lotName: '', packets: 1, weight: 15, weightUnit: kilogram, rate: 8.2, priceUnit: kilogram })
  return draft
}

beforeEach(async () => {
  await switchLanguage('hi')
  AppPreferences.userRole = 'ca'
  rememberKeyed('APP')
  server.mockReset()
  server.mockImplementation(async (url) =>
    reply(url.includes('/create/ezorvi') ? { url: `/bill${bills().length}.pdf` } : { order_id: 'ZO7', id: 7 }),
  )
})

it.each([
  ['ca', { ca_id: '1', la_id: '2', received_date: '2024-03-05' }],
  ['la', { ca_id: '2', la_id: '1', dispatch_date: '2024-03-05' }],
])('of the bill of a trader of the side "%s" one order comes, with its document', async (role, sides) => {
  AppPreferences.userRole = role
  const controller = new ConfirmController(makeDraft())
  await Promise.all([controller.drawBill(), controller.drawBill()])
  const [created] = await Promise.all([controller.createOrder(), controller.createOrder()])
  expect(created).toMatchObject({ status: 'done', value: { orderId: 'ZO7', orderNumber: 7 } })
  expect([bills().length, orders().length]).toEqual([1, 1])
  expect(bills()[0]![0]).toContain('ezrovi_version=V3')
  const [url, { body }] = orders()[0]!
  expect(url).toContain('source=ezorvi')
  expect(JSON.parse(body)).toEqual({
    ...sides,
    creator_role: role,
    commodity: '5',
    total_amount: '123',
    ezorvi_link: '/bill1.pdf',
    ezorvi_type: 'बिल्टी',
    logistics: null,
  })
})

it.each([
  { name: 'is of the day on which he sends it, and drawn anew', picked: undefined, isSent: false, day: '2024-03-06' },
  { name: 'keeps the day that he has picked', picked: '2024-03-01', isSent: false, day: '2024-03-01' },
  { name: 'keeps its day where it may have been sent', picked: undefined, isSent: true, day: '2024-03-05' },
])('a bill that lay open overnight $name', async ({ picked, isSent, day }) => {
  vi.useFakeTimers({ now: new Date('2024-03-05T20:00:00+05:30') })
  const draft = makeDraft('')
  draft.renewDay()
  if (picked) draft.date.value = picked
  const controller = new ConfirmController(draft)
  await controller.drawBill()
  if (isSent) {
    server.mockRejectedValue(new TypeError('Failed to fetch'))
    void controller.createOrder()
    await vi.runAllTimersAsync()
    server.mockReset()
    server.mockImplementation(async () => reply({ order_id: 'ZO7', id: 7 }))
  }
  vi.setSystemTime(new Date('2024-03-06T05:00:00+05:30'))
  controller.renewDay()
  expect(controller.pdfUrl.value === '').toBe(day === '2024-03-06')
  await controller.drawBill()
  expect(await controller.createOrder()).toMatchObject({ status: 'done' })
  expect(JSON.parse(orders().at(-1)![1].body)).toMatchObject({
    received_date: day,
    ezorvi_link: day === '2024-03-06' ? '/bill2.pdf' : '/bill1.pdf',
  })
  vi.useRealTimers()
})

it.each([
  { name: 'is of the day on which he goes on', picked: undefined, day: '2024-03-06' },
  { name: 'keeps the day that he has picked', picked: '2024-03-01', day: '2024-03-01' },
])('a bill whose page the phone has thrown away overnight $name', ({ picked, day }) => {
  vi.useFakeTimers({ now: new Date('2024-03-05T20:00:00+05:30') })
  const draft = makeDraft('')
  draft.renewDay()
  if (picked) draft.date.value = picked
  const kept = JSON.parse(JSON.stringify(draft.getKept()))
  vi.setSystemTime(new Date('2024-03-06T05:00:00+05:30'))
  const again = new EZorviDraft('bilti', draft.setup, kept)
  new ConfirmController(again).leave()
  expect(again.date.value).toBe(day)
  vi.useRealTimers()
})

it('a bill is drawn anew only when it has changed, or was not drawn', async () => {
  const draft = makeDraft()
  server.mockResolvedValueOnce(reply({}))
  expect(await new ConfirmController(draft).drawBill()).toMatchObject({ status: 'failed' })
  for (const truck of ['', '', 'MH 12', '']) {
    draft.truckDetail.value = truck
    expect(await new ConfirmController(draft).drawBill()).toMatchObject({ status: 'done' })
  }
  expect(bills()).toHaveLength(3)
})
