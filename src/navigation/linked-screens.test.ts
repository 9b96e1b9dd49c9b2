import { type ComponentType, h } from 'preact'
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { createSandbox } from '../../sandbox/sandbox'
import { after } from '../core/after'
import { AppPreferences } from '../core/app-preferences'
import { shownMessage } from '../core/messages'
import { getString } from '../texts/localization'
import { homeTabWanted } from './home-intents'
import { linkedScreens, openDeepLink } from './linked-screens'
import { marketTarget } from './market-intents'
import { type AnyPage, pageStack } from './page-stack'

/** The code of a screen is fetched here as in the app, and a machine may do much else besides. */
const patience = 25_000
vi.setConfig({ testTimeout: 30_000 })

const sandbox = createSandbox()
vi.stubGlobal('fetch', sandbox.fetch)

const traders = [
  { who: 'buyer', role: 'ca', isManagedClient: false },
  { who: 'supplier', role: 'la', isManagedClient: false },
  { who: 'managed client', role: 'ca', isManagedClient: true },
] as const

const callSheet = 'ManagedClientCallBottomSheet'
const careForManaged = { 'managed client': callSheet }
const onion = { commodity_id: 7, commodity_name: 'प्याज़', commodity_default_name: 'Onion', image_url: '/onion.svg' }
const shownOnion = { id: '7', commodityName: 'प्याज़', defaultName: 'Onion', imageUrl: '/onion.svg' }
const film = 'https://zorvi.example/film.mp4'

type Exceptions = Partial<Record<(typeof traders)[number]['who'], string>>

/** What each name opens: the tab that comes to the front, and the pages above it. */
const rows: Record<string, [id: string, opens: string, exceptions?: Exceptions]> = {
  home: ['', 'home'],
  counter_party: ['', 'counterparties'],
  orders: ['', 'orders'],
  payments: ['', 'payments'],
  ds_feed: ['', 'market'],
  ds_commodity_filter: ['7', 'market'],
  ds_requirement: ['', 'market'],
  ds_feed_post_details: ['7', 'market'],
  mandi_mandiwise_rate: ['', 'CommodityRatesScreen'],
  mandi_commoditywise_rate: [JSON.stringify(onion), 'MandiListScreen'],
  create_order: ['', 'CreateOrder', careForManaged],
  order_details: ['7', 'OrderDetailsScreen'],
  order_create_payment: ['7', 'OrderDetailsScreen'],
  ezorvi_create: ['', 'ZorviSelectionScreen', careForManaged],
  create_payment: ['', 'UnpaidOrdersScreen', careForManaged],
  payment_details: ['7', 'PaymentDetailsScreen'],
  credit_history: ['', 'CreditHistoryScreen', { supplier: '' }],
  counter_party_details: ['7', 'PartyDetailsScreen'],
  un_settled_orders: ['7', 'PartyDetailsScreen'],
  logistics_booking: ['', 'TruckIntroScreen', careForManaged],
  logistics_booking_app_link: ['', 'NewTruckScreen', careForManaged],
  logistics_booking_details: ['7', 'TruckDetailsScreen'],
  profile: ['', 'ViewProfileScreen'],
  bank_details_view: ['', 'BankAccountsScreen'],
  bank_details_add: ['', 'BankAccountsScreen'],
  kyc_details: ['', 'KycStatusScreen'],
  kyc_help: ['', 'KycHelpScreen'],
  referral_details: ['', 'ReferralScreen'],
  referral_cashback_details: ['', 'ReferralScreen'],
  feedback_rating_open_screen: ['', 'FeedbackScreen'],
  link_login: ['https://zorvi.example/?mob=9876543210', 'LoginScreen'],
  auto_login: ['', 'LoginScreen'],
  web_view: ['/pages/faq/', 'WebViewScreen'],
  auth_webview: ['/pages/faq/', 'WebViewScreen'],
  in_app_browser: ['/pages/faq/', 'WebViewScreen'],
  custom_tabs: ['/pages/faq/', 'WebViewScreen'],
  launcher: ['tel:+919876543210', 'DialogCard'],
  media: [film, 'VideoScreen'],
  payment_list_video: [film, 'payments VideoScreen'],
  ds_feed_video: [film, 'market VideoScreen'],
  ezorvi_video: [film, 'ZorviSelectionScreen VideoScreen', { 'managed client': `${callSheet} VideoScreen` }],
  onboarding_location: ['', ''],
  onboarding_commodities: ['', ''],
  onboarding_personal_details: ['', ''],
  onboarding_picture: ['', ''],
  onboarding_profile: ['', ''],
  onboarding_language: ['', ''],
}

let tab: string[]
homeTabWanted.listen((name) => tab.push(name))

async function nameOf({ view }: AnyPage) {
  const { load } = view.props as { load?: () => Promise<ComponentType> }
  return (load ? await load() : (view.type as ComponentType)).name
}

const whatIsOpen = async () => [...tab, ...(await Promise.all(pageStack.pages.value.slice(1).map(nameOf)))].join(' ')

beforeEach(() => {
  tab = []
  marketTarget.value = undefined
  pageStack.openAlone(h('p', null))
  // Whoever follows a link hasn't tapped anything here.
  Object.defineProperty(navigator, 'userActivation', { value: { isActive: false }, configurable: true })
})

const opens = (expected: string) => vi.waitFor(async () => expect(await whatIsOpen()).toBe(expected), patience)

test('every name stands in the table', () => {
  expect(Object.keys(rows)).toHaveLength(47)
  expect(Object.keys(rows).sort()).toEqual(Object.keys(linkedScreens).sort())
})

async function signIn(wish: { mobile: string; role: string; [wealth: string]: number | string }) {
  const answer = await sandbox.fetch('/sandbox/traders', { method: 'POST', body: JSON.stringify(wish) })
  const { user_id: userId, token: apiToken } = await answer.json()
  Object.assign(AppPreferences, { userId, apiToken, userRole: wish.role })
}

describe.each(traders)('for a $who', ({ who, role, isManagedClient }) => {
  beforeAll(async () => {
    const mobile = `98765432${traders.findIndex((one) => one.who === who)}0`
    await signIn({ mobile, role, parties: 1, orders: 3 })
    Object.assign(AppPreferences, { isManagedClient, creditFacility: true })
  })

  test.each(Object.entries(rows))('%s', async (name, [id, usual, exceptions = {}]) => {
    openDeepLink(name, id)
    await opens(exceptions[who] ?? usual)
  })
})

test('a page that names its link is opened by it again', async () => {
  Object.assign(AppPreferences, { isManagedClient: false, creditFacility: true, userRole: 'ca' })
  for (const [name, [id]] of Object.entries(rows)) {
    pageStack.openAlone(h('p', null))
    openDeepLink(name, id)
    const page = pageStack.top!
    if (!page.options.link) continue
    pageStack.openAlone(h('p', null))
    openDeepLink(...page.options.link)
    expect(await nameOf(pageStack.top!)).toBe(await nameOf(page))
  }
})

test.each<[name: string, id: string, opens: string, given?: object]>([
  ['mandi_commoditywise_rate', JSON.stringify(onion), 'MandiListScreen', { commodity: shownOnion }],
  [
    'mandi_commoditywise_rate',
    JSON.stringify({ ...onion, image_url: 5, days: [7] }),
    'MandiListScreen',
    { commodity: { ...shownOnion, imageUrl: '' } },
  ],
  ['mandi_commoditywise_rate', '{}', 'CommodityRatesScreen'],
  ['mandi_commoditywise_rate', 'abc', 'CommodityRatesScreen'],
  ['mandi_commoditywise_rate', JSON.stringify({ ...onion, commodity_name: 5 }), 'CommodityRatesScreen'],
  ['order_details', '', 'orders'],
  ['order_create_payment', '7', 'OrderDetailsScreen', { orderId: '7', startsPayment: true }],
  ['un_settled_orders', '7', 'PartyDetailsScreen', { partyId: '7', startsPayment: true }],
  ['bank_details_add', '', 'BankAccountsScreen', { startsWithForm: true }],
  ['referral_cashback_details', '', 'ReferralScreen', { screen: 'CashBack' }],
  ['link_login', '/?mob=9876543210', 'LoginScreen', { loginLink: '/?mob=9876543210' }],
  ['media', JSON.stringify({ link: film, event_name: 'seen' }), 'VideoScreen', { address: film, event: 'seen' }],
  ['media', '{"link":5}', 'VideoScreen', { address: '{"link":5}' }],
  ['auth_webview', 'https://elsewhere.example/', ''],
  ['launcher', 'javascript:alert(1)', ''],
  ['launcher', 'intent://scan/#Intent;end', ''],
  ['Orders', '', ''],
  ['toString', '', ''],
])('%s with the id "%s" opens "%s"', async (name, id, expected, given) => {
  openDeepLink(name, id)
  await opens(expected)
  if (given) expect((pageStack.top!.view.props as unknown as { props: object }).props).toMatchObject(given)
})

test.each([
  [300_000, 'CreditHistoryScreen'],
  [0, 'KycHelpScreen'],
])('a credit line of ₹%i of which the phone knows nothing yet: %s', async (credit, expected) => {
  await signIn({ mobile: '9876543290', role: 'ca', credit })
  AppPreferences.creditFacility = false
  openDeepLink('credit_history')
  await opens(expected)
})

test('a tab comes to the front, with nothing above it', () => {
  pageStack.open(h('p', null))
  openDeepLink('ds_feed_post_details', '7')
  expect([tab, pageStack.pages.value.length, marketTarget.value]).toEqual([['market'], 1, { to: 'post', postId: '7' }])
  pageStack.open(h('p', null))
  openDeepLink('orders')
  expect([tab, pageStack.pages.value.length]).toEqual([['market', 'orders'], 1])
  openDeepLink('ds_feed_post_details')
  expect([tab.at(-1), marketTarget.value]).toEqual(['market', undefined])
})

/** Something that he has filled in, above the home screen. */
function openForm() {
  const form = pageStack.open(h('p', null))
  document.body.dispatchEvent(new Event('input'))
  return form
}

test('what a link has begun ends on its tab, or on the form that he had begun before', async () => {
  const record = async () => {
    openDeepLink('create_order')
    await vi.waitFor(async () => expect(await nameOf(pageStack.top!)).toBe('CreateOrder'), patience)
    pageStack.top!.close(true)
    await after(0)
  }
  const form = openForm()
  await record()
  expect([pageStack.top, tab]).toEqual([form, []])
  form.close()
  pageStack.open(h('p', null))
  await record()
  expect([pageStack.pages.value.length, tab]).toEqual([1, ['orders']])
})

test.each([
  ['ds_feed_post_details', '7', 'DSDetailsScreen'],
  ['ds_requirement', '', 'NewDemandSupplyScreen'],
  ['ds_commodity_filter', '7', 'BuySellTab'],
  ['ds_feed', '', 'BuySellTab'],
  ['ds_feed_video', film, 'VideoScreen'],
  ['order_details', '7', 'OrderDetailsScreen'],
])('%s opens in front of a form that he has begun', async (name, id, expected) => {
  AppPreferences.isManagedClient = false
  const form = openForm()
  openDeepLink(name, id)
  await vi.waitFor(async () => expect(await nameOf(pageStack.top!)).toBe(expected), patience)
  pageStack.top!.close()
  expect([pageStack.top, tab, marketTarget.value]).toEqual([form, [], undefined])
})

test('before a tab takes the place of a form he is asked', async () => {
  const form = openForm()
  const answer = async (isLeaving: boolean) => {
    openDeepLink('orders')
    await vi.waitFor(async () => expect(await nameOf(pageStack.top!)).toBe('DialogCard'), patience)
    pageStack.top!.close(isLeaving)
  }
  await answer(false)
  expect([pageStack.top, tab]).toEqual([form, []])
  await answer(true)
  await vi.waitFor(() => expect(tab).toEqual(['orders']))
  expect(form.isOpen).toBe(false)
})

test('a payment to the counterparty whose page is open begins there', async () => {
  openDeepLink('counter_party_details', '7')
  openDeepLink('un_settled_orders', '7')
  await opens('PartyDetailsScreen')
  expect(pageStack.top!.view.props).toMatchObject({ props: { startsPayment: true } })
})

test('a supplier reads that the credit line is not for him', () => {
  AppPreferences.userRole = 'la'
  openDeepLink('credit_history')
  expect(shownMessage.value?.text).toBe(getString('creditForBuyersOnly'))
})
