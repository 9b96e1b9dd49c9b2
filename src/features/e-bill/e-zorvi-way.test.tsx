import { beforeEach, expect, it, vi } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import type { CreatedOrder } from '../../backend/orders/order-post-model'
import { readCommodityPickerModel } from '../../backend/records/commodity-picker-model'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { readUserProfileData } from '../../backend/records/user-profile-data'
import { type AnyPage, pageStack } from '../../navigation/page-stack'
import { isFilledIn } from '../../navigation/until-quiet'
import { EZorviDraft } from './e-zorvi-draft'
import { EZorviWay } from './e-zorvi-way'

const choice = vi.hoisted(() => ({ hasParty: true, hasCommodity: true }))
vi.mock('./choose-details', () => ({
  chooseParty: async ({ party }: EZorviDraft) => {
    if (choice.hasParty) party.value = readUserAgentModel({ user_id: '2' })
    return choice.hasParty
  },
  chooseCommodity: async ({ commodity }: EZorviDraft) => {
    if (choice.hasCommodity) commodity.value = readCommodityPickerModel({ id: 5 })
    return choice.hasCommodity
  },
}))

const names: Readonly<Record<string, string>> = {
  PartyCommodityScreen: 'party',
  DateTruckScreen: 'date',
  AllFieldsScreen: 'details',
  AddLotsScreen: 'lots',
  ExpensesScreen: 'expenses',
  FinalViewScreen: 'review',
  ConfirmScreen: 'confirmation',
}

interface Ways {
  onContinue?: () => unknown
  onConfirm?: () => unknown
  onBack?: () => unknown
  onCreated?: (order: CreatedOrder, address: string) => unknown
  onLeave?: () => unknown
  step?: { goOn: () => unknown; goBack: () => unknown }
}

const waysFrom = (page: AnyPage) => page.view.props as Ways
const isStart = (page: AnyPage) => !names[(page.view.type as () => void).name]

/** The pages above the kinds, after so many taps on their buttons and on back. */
async function walk(way: EZorviWay, taps: string) {
  for (const tap of taps.split(' ')) {
    const page = pageStack.top!
    const { onContinue, onConfirm, onBack, step } = waysFrom(page)
    if (tap === 'back') await (onBack ?? step?.goBack ?? page.close)()
    else if (isStart(page)) await way.goOn()
    else await (onContinue ?? onConfirm ?? step?.goOn)?.()
  }
  return pageStack.pages.value.slice(1).map(({ view }) => names[(view.type as () => void).name])
}

function begin({ hasExpenses = true, start = pageStack.openAlone(<p />) } = {}) {
  const config = readEZorviDynamicDataModel({ bilti_expense_allowed: hasExpenses })
  return new EZorviWay(new EZorviDraft('bilti', { config, creator: readUserProfileData({ user_id: '1' })! }), start)
}

beforeEach(() => Object.assign(choice, { hasParty: true, hasCommodity: true }))

it.each([
  ['on', 'party date'],
  ['on back', 'party'],
  ['on back back', ''],
  // He has seen that page and wanted to go back: this time it stays.
  ['on back back on', 'party'],
  ['on on', 'party date lots'],
  ['on on back', 'party date lots details'],
  ['on on back on', 'party date lots'],
  ['on on back back', ''],
  ['on on back back on', 'details'],
  ['on on back back on on', 'details lots'],
  ['on on back back on on back', 'details'],
  ['on on back back on on back back', ''],
  ['on on on on on', 'party date lots expenses review confirmation'],
  ['on on on on on back back back', 'party date lots'],
])('%s: %s', async (taps, pages) => {
  expect((await walk(begin(), taps)).join(' ')).toBe(pages)
})

it('without a counterparty he stays at the kinds, without a commodity he is asked again', async () => {
  choice.hasParty = false
  expect(await walk(begin(), 'on')).toEqual([])
  Object.assign(choice, { hasParty: true, hasCommodity: false })
  expect(await walk(begin(), 'on')).toEqual(['party'])
})

it.each(['goOn', 'resume'] as const)(
  'a bill that he leaves from the page with the commodities leaves nothing behind (%s)',
  async (way) => {
    choice.hasCommodity = false
    const home = pageStack.openAlone(<p />)
    const start = pageStack.open(<p />)
    const isOver = begin({ start })[way]()
    start.close()
    await isOver
    expect(pageStack.pages.value).toEqual([home])
    expect(isFilledIn(home)).toBe(false)
  },
)

it('a bill that opens again at its lots is reviewed with the day on which it will be made', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-03-05T20:00:00+05:30') })
  const way = begin()
  way.draft.renewDay()
  way.draft.newLot.texts.weight.value = '7'
  vi.setSystemTime(new Date('2024-03-06T05:00:00+05:30'))
  void way.resume()
  expect(way.draft.displayDate.value).toBe('06 March 2024')
  vi.useRealTimers()
})

it('a kind without expenses leads from the lots to the review', async () => {
  expect(await walk(begin({ hasExpenses: false }), 'on on on')).toEqual(['party', 'date', 'lots', 'review'])
})

it.each([
  ['the order is there', 1, ({ onCreated }: Ways) => onCreated!({ orderId: 'ZO7', orderNumber: 7 }, '/bill.pdf')],
  ['he leaves it in doubt', 0, ({ onLeave }: Ways) => onLeave!()],
])('%s: of the bill %i page is left, and the home screen lies below', async (_, count, end) => {
  const home = pageStack.openAlone(<p />)
  await walk(begin({ start: pageStack.open(<p />) }), 'on on on on on')
  end(waysFrom(pageStack.top!))
  expect(pageStack.pages.value).toHaveLength(count + 1)
  expect(pageStack.pages.value[0]).toBe(home)
  expect(home.sight.value > 0).toBe(count === 0)
})
