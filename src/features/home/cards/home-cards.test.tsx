/*
 * Draws cards through `drawCards` from plain maps like those of the back end, and checks what is
 * seen and what a tap sets off. `show` renders into one `host` that the tests share; the hooks
 * empty it and put clock, connection and recorded calls back, so that no test leans on the one
 * before. Deep links and analytics are mocked, so the tests look at the calls made to them and not
 * at their effects.
 */
import { render } from 'preact'
import { act } from 'preact/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isOnline } from '../../../core/connection'
import { shownMessage } from '../../../core/messages'
import { openDeepLink } from '../../../navigation/linked-screens'
import { sendGlobalEvent } from '../../../platform/analytics'
import { waitingUpdate } from '../../../platform/service-worker'
import { drawCards } from './home-cards'

// Vitest lifts these calls above the imports, so the cards get the mocks as well. Without a
// factory each exported function becomes one that does nothing but record its calls.
vi.mock('../../../navigation/linked-screens')
vi.mock('../../../platform/analytics')

/** The library needs a real browser. */
vi.mock('dompurify', () => ({
  default: { sanitize: (html: string) => document.createRange().createContextualFragment(html) },
}))

/**
 * It hangs in the document because a browser resolves no styles for an element outside it, and the
 * test of colours reads them.
 */
const host = document.createElement('div')
document.body.append(host)

/**
 * `act` flushes the render and its effects before it returns, so a test can look at `host` on the
 * next line.
 */
const show = (...cards: unknown[]) => act(() => render(<div>{drawCards({ cards })}</div>, host))

beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers()
  isOnline.value = true
})

afterEach(() => {
  // Unmounts the cards, so that what they remember, such as a scroll already told, doesn't reach
  // the next test.
  render(null, host)
  // Left set, it would let the update cards show in tests that expect none.
  waitingUpdate.value = undefined
  vi.useRealTimers()
})

/**
 * A rates card with a single tile and no button of its own, so the first button in `host` is the
 * tile.
 */
const rates = (action: object) => ({ card_type: 8, content: { items: [{ title: 'Onion', action }] } })

function tap() {
  host.querySelector('button')!.click()
  // Runs what the tap has put on a timer, so that its effects are there when the test looks.
  vi.runAllTimers()
}

// The id has to arrive as a string whatever was sent: the number 7 becomes '7', and a document
// becomes its JSON text.
test.each<[string, object, [route: string, id: string]]>([
  ['the screen with its id', { route: 'order_details', value: 'ZO7' }, ['order_details', 'ZO7']],
  ['an id that was sent as a document', { route: 'media', value: { link: '/a' } }, ['media', '{"link":"/a"}']],
  ['an id that was sent as a number', { route: 'payment_details', value: 7 }, ['payment_details', '7']],
])('a tap opens %s, and is told', (_, action, opened) => {
  show(rates({ event: 'seen', event_value_map: { n: 1 }, ...action }))
  tap()
  expect(vi.mocked(openDeepLink).mock.lastCall).toEqual(opened)
  expect(sendGlobalEvent).toHaveBeenCalledExactlyOnceWith('seen', 'CLICK', { n: 1 })
})

// The event is sent inside `online` as well, so a tap without a connection leaves neither a screen
// opened nor an event behind.
test('without a connection a tap only says so', () => {
  isOnline.value = false
  show(rates({ event: 'seen', route: 'orders' }))
  tap()
  expect(shownMessage.value?.text).toBe('Please check your internet connection')
  expect(openDeepLink).not.toHaveBeenCalled()
  expect(sendGlobalEvent).not.toHaveBeenCalled()
})

// An empty action counts as none. Both cards still show their words, which `textContent` joins
// without a gap.
test('what nothing leads on from is no button', () => {
  show(rates({}), { card_type: 4, content: { items: [{ title: 'Closed on Friday' }] } })
  expect(host.querySelector('button')).toBeNull()
  expect(host.textContent).toBe('OnionClosed on Friday')
})

/**
 * The same colour under the two sets of keys that the back end uses, one for wording and one for a
 * button.
 */
const text = { text: 'More', text_color: '#abcdef' }
const button = { btn_text: 'more', btn_text_color: '#abcdef' }

test.each([
  ['a link', 10, { other: text }],
  ['a button that shares a reward', 10, { button }],
  ['a button that invites', 11, { button }],
  ['a button that installs', 12, { button }],
])('%s has the colour that the back end names', (_, card_type, content) => {
  // Needed for the card of kind 12, which is drawn only while an update waits. The other kinds
  // don't look at it.
  waitingUpdate.value = vi.fn()
  show({ card_type, content })
  // Matches the whole text and ignores case, since the link says 'More' and the buttons are sent
  // 'more'.
  const words = [...host.querySelectorAll<HTMLElement>('span')].find(({ textContent }) => /^more$/i.test(textContent))
  expect(getComputedStyle(words!).color).toBe('#abcdef')
})

test('a credit card without ways on still says what it offers', () => {
  show({ card_type: 2, content: { other: text, cash_back_text: { title: 'Earn ₹100' }, button } })
  expect(host.querySelector('button')).toBeNull()
  expect(host.textContent).toBe('MoreEarn ₹100')
})

// The number 42 as a header title does no harm to 'First'. Content that is no map draws nothing,
// the list of figures keeps its one good row as '5' and 'Orders', and the next two cards leave no
// words, which gives 'First5OrdersLast'.
test('a card, or a row of one, that can not be read costs only itself', () => {
  show(
    'no card',
    { card_type: 1, title: 42, content: { title: 'First' } },
    { card_type: 1, content: 'none' },
    { card_type: 7, content: { items: ['none', { title: 5, sub_title: 'Orders' }, null] } },
    { card_type: 4, content: { items: [{ view_type: 'x', action: 'none' }] } },
    { card_type: 2, content: { active_credit_card: 7, button: [] } },
    { card_type: 1, content: { title: 'Last' } },
  )
  expect(host.textContent).toBe('First5OrdersLast')
})

// The back end sends a share of one, the bar shows a percentage: 0.25 becomes 25. What lies
// outside is held at the ends, so 1.4 gives 100 and -1 gives 0, and what is no number counts as 0.
test.each([
  [0.25, '25'],
  [1.4, '100'],
  [-1, '0'],
  ['?', '0'],
])('of a credit line %s is used', (used_percent, shown) => {
  show({ card_type: 2, content: { active_credit_card: { total_credit_sub_title: '₹5,00,000', used_percent } } })
  expect(host.querySelector('[role=progressbar]')?.getAttribute('aria-valuenow')).toBe(shown)
})

test('an update is offered only while it lies on the phone, and installed at a tap', () => {
  show({ card_type: 12, content: { title: 'New version', button: { action: { event: 'install', route: 'orders' } } } })
  expect(host.textContent).toBe('')
  const install = vi.fn()
  // The card is already mounted and has to appear by itself when the update arrives; `act` lets
  // that render finish before the tap.
  act(() => {
    waitingUpdate.value = install
  })
  tap()
  expect(install).toHaveBeenCalledOnce()
  expect(sendGlobalEvent).toHaveBeenCalledExactlyOnceWith('install', 'CLICK', {})
  // The button's action names a route, yet only its event is used: this tap installs and opens no
  // screen.
  expect(openDeepLink).not.toHaveBeenCalled()
})

// Two scroll events reach the same mounted list, and only the first is sent on.
test('what traders say is told to be read once', () => {
  const scroll_event = { event: 'read', event_value_map: { screen: 'home' } }
  show({ card_type: 9, content: { scroll_event, items: [{ review: 'Good' }, { review: 'Very good' }] } })
  for (let n = 0; n < 2; n++) host.querySelector('ul')!.dispatchEvent(new Event('scroll'))
  expect(sendGlobalEvent).toHaveBeenCalledExactlyOnceWith('read', 'SCROLL', { screen: 'home' })
})

test('in HTML a link leads to the screen that it names, and a picture where the card says', async () => {
  // The HTML appears only after asynchronous work, so this test runs on the real clock and waits
  // until the three links are there.
  vi.useRealTimers()
  const html_content =
    '<a href="https://zorvi.example/?screenName=orders&id=7">a</a><a href="app:open?screenName=payments">b</a><a href="/faq">c</a><img>'
  show({ card_type: 14, content: { html_content, action: { event: 'seen', route: 'home' } } })
  await vi.waitFor(() => expect(host.querySelectorAll('a')).toHaveLength(3))
  for (const part of host.querySelectorAll<HTMLElement>('a, img')) part.click()
  // The calls follow the order in the document. An address without an id gives '', and '/faq' has
  // no query, so both parts are empty. The picture has no address and takes the card's own route,
  // 'home'.
  expect(vi.mocked(openDeepLink).mock.calls).toEqual([
    ['orders', '7'],
    ['payments', ''],
    ['', ''],
    ['home', ''],
  ])
  // Links and picture alike send the card's event, one for each of the four clicks.
  expect(sendGlobalEvent).toHaveBeenCalledTimes(4)
})
