/*
 * Browser journeys that check the app for people who see badly, have the screen read to them or
 * work by keyboard alone. The first taps through a table of screens in both roles, runs axe on
 * each and gathers faults under the tap that led there, so an empty record means a pass. The
 * others press keys or read names and focus, because a keyboard and a screen reader both go on
 * from the focused element. Signing in comes before opening the app, and whatever moves, fades or
 * loads is waited for or polled.
 */
import axe from 'axe-core'
import { type App, expect, front, frontPage, journey } from './support/app'
import { describeOrder, tapAgain, waitsFor } from './support/steps'

/**
 * A string fits one fixed id, while a pattern is for ids with a varying tail, such as `/^order_/`.
 */
type Id = string | RegExp

/** What a trader taps day by day, and what is seen once the screen behind it stands. */
const everydayScreens: [tapped: Id, seen: Id][] = [
  ['tab_home', 'mandi_mandiwise_rate'],
  ['my_profile', 'btnManageCommodity'],
  ['mandi_mandiwise_rate', /^commodity_rate_/],
  ['tab_market', /^btn_call /],
  [/^cv_(supply|demand)_tap /, 'back'],
  ['tab_counterparties', 'select_agent_1'],
  ['select_agent_1', /^order_/],
  ['tab_orders', /^order_/],
  [/^order_/, 'share_order'],
  ['add_new', 'select_agent_1'],
  ['tab_payments', /^payment_/],
  [/^payment_/, 'btnViewOrderDetails'],
]

/** White on the green and blue of the brand, and the grey of what is only a hint. */
const chosenColors = ['#ffffff on #219653', '#ffffff on #247bc7', '#a0a4a8 on #ffffff']

/** What somebody who sees or moves less than others would stumble over. */
async function findFaults(app: App) {
  // The callback runs in the page, where `axe` is the global that `lookThrough` has put there. In
  // here the import lends only its type, so calling this before the script is injected fails.
  const { violations } = await app.page.evaluate(() =>
    (window as unknown as { axe: typeof axe }).axe.run({ resultTypes: ['violations'] }),
  )
  // Gives one line for each faulty element, not for each broken rule. An element is let off when
  // the colours of its first `any` check form a chosen pair; a fault without colours reads
  // "undefined on undefined", matches no pair and stays in.
  return violations.flatMap(({ help, nodes }) =>
    nodes
      .filter(({ any: [check] }) => !chosenColors.includes(`${check?.data?.fgColor} on ${check?.data?.bgColor}`))
      .map(({ html }) => `${help}: ${html}`),
  )
}

/**
 * A pattern can fit a whole list, and a tap on several matches at once is an error in Playwright,
 * so the first visible one is taken.
 */
const shown = (app: App, id: Id) => front(app, id).filter({ visible: true }).first()

/**
 * Signs in with parties, orders and payments so that the patterns in the table have rows to meet,
 * then returns the faults by screen.
 */
async function lookThrough(app: App, role: 'ca' | 'la') {
  await app.signIn(role, { parties: 3, orders: 6, payments: 3, credit: 50_000 })
  // What is still fading in looks pale.
  await app.open()
  // The script lives in the window of the current document, so it has to come after `open()`,
  // which would wipe it out. The loop below relies on its taps staying within that document.
  await app.page.evaluate(axe.source)
  const faults: Record<string, string[]> = {}
  // The order of the rows matters: each tap starts from the screen on which the row before it
  // ended.
  for (const [tapped, seen] of everydayScreens) {
    await shown(app, tapped).tap()
    await shown(app, seen).waitFor()
    // The page below is shut off once this one has come in.
    await expect.poll(() => app.page.locator('[data-front]:not([inert])').count()).toBe(1)
    const found = await findFaults(app)
    // Only screens with faults get an entry, which lets the caller compare with `{}`. The tap
    // serves as the key, so a second row with the same tap would overwrite the first.
    if (found.length) faults[String(tapped)] = found
    // A tab stays open for the rows after it, anything else is left again. So `my_profile` is
    // opened from home and closed, and `mandi_mandiwise_rate` is then tapped on home once more.
    if (!String(tapped).startsWith('tab_')) await app.back()
  }
  return faults
}

journey('whoever sees badly, or has the screen read to him, gets through his day', async ({ app, otherApp }) => {
  // Both roles run side by side in an app of their own. Comparing the whole records makes a
  // failure print each screen with its faults.
  expect(await Promise.all([lookThrough(app, 'ca'), lookThrough(otherApp, 'la')])).toEqual([{}, {}])
})

journey('whoever has no finger free reaches a new order from below the last card', async ({ app }) => {
  await app.signIn('ca', { parties: 1 })
  await app.open()
  const addOrder = app.find('fab_add_order')
  const isSeen = () =>
    addOrder.evaluate((button) => {
      // Asks what lies on top at a point 9 pixels inside the button's corner. If something covers
      // the button, or the point is outside the window and nothing is found, the answer is false.
      const { left, top } = button.getBoundingClientRect()
      return button.contains(document.elementFromPoint(left + 9, top + 9))
    })
  await expect.poll(isSeen).toBe(true)
  await app.find('share').last().scrollIntoViewIfNeeded()
  await expect.poll(isSeen).toBe(false)
  await app.find('share').last().focus()
  // Goes on as a keyboard user would, from the last card. The loop has no limit of its own: if the
  // button can't be reached by Tab, only the time limit of the journey ends it.
  while (!(await addOrder.evaluate((button) => button === document.activeElement))) await app.page.keyboard.press('Tab')
  // Reaching the button isn't enough: it must also be uncovered again once it has the focus.
  await expect.poll(isSeen).toBe(true)
})

journey('whoever has no finger free gets from a sheet back to the button that opened it', async ({ app }) => {
  await app.signIn('ca')
  await app.open('?screenName=ds_feed')
  const call = front(app, /^btn_call /).first()
  await call.focus()
  await app.page.keyboard.press('Enter')
  await app.page.getByRole('dialog').waitFor()
  await app.page.keyboard.press('Escape')
  // Polled, because the focus may return a moment after the key press that closes the sheet.
  await expect.poll(() => call.evaluate((button) => button === document.activeElement)).toBe(true)
})

/** Where a screen reader, or the next press of the Tab key, goes on. */
const focused = (app: App) => app.page.locator(':focus')

journey('whoever has the screen read to him hears how his credit stands, and on which page he is', async ({ app }) => {
  await app.signIn('ca', { parties: 1, orders: 3, payments: 1, credit: 50_000 })
  await app.open()
  // The pattern is held against the name of a single button, so limit and used amount must be read
  // out together.
  await app.page.getByRole('button', { name: /^Your credit ₹50,000 Used ₹/ }).waitFor()
  await app.tap('tab_orders')
  await front(app, /^order_/)
    .first()
    .waitFor()
  await app.tap('tab_payments')
  await front(app, /^payment_/)
    .first()
    .tap()
  // The payment's number, which comes with the payment.
  await expect.poll(() => focused(app).and(frontPage(app).locator('h1')).textContent()).toMatch(/\d/)
  await app.back()

  await app.tap('tab_home')
  await app.tap('fab_add_order')
  await front(app, 'select_agent_1').tap()
  await describeOrder(app)
  await front(app, 'btnContinue').tap()
  await tapAgain(app, 'btnConfirm')
  // The tab must be marked as the current one for a screen reader too, not merely look chosen.
  await front(app, 'tab_orders').and(app.page.locator('[aria-current]')).waitFor()
  // Both conditions apply to the same element: the heading of the page in front must itself hold
  // the focus.
  await expect.poll(() => focused(app).and(frontPage(app).locator('h1')).textContent()).toContain('Orders')
})

journey(
  'whoever has no finger free stays within the hints for a new bill, and goes on where they point',
  async ({ app }) => {
    await app.signIn('ca', { parties: 1 })
    await app.open()
    await app.tap('ezorvi_create')
    await front(app, 'ezorvi_type_bilti').waitFor()
    await waitsFor(app, front(app, 'got_it'))
    // Forwards twice and backwards once, the focus has to stay on the one button of the hint.
    for (const key of ['Tab', 'Tab', 'Shift+Tab']) {
      await app.page.keyboard.press(key)
      expect(await focused(app).getAttribute('data-testid')).toBe('got_it')
    }
    await app.page.keyboard.press('Enter')
    // The hint must be gone before the next Tab, which it would otherwise still hold on `got_it`.
    await front(app, 'got_it').waitFor({ state: 'detached' })
    await app.page.keyboard.press('Tab')
    expect(await focused(app).getAttribute('data-testid')).toBe('ezorvi_type_commission')
  },
)

journey('of several equal buttons each says whom or what it is for', async ({ app }) => {
  await app.signIn('la', { trucks: 3 })
  const expectNames = async (id: RegExp | string) => {
    // Waits for a second button, since `evaluateAll` takes what is there at that moment without
    // waiting.
    await front(app, id).nth(1).waitFor()
    const names = await front(app, id).evaluateAll((buttons) => buttons.map(({ ariaLabel }) => ariaLabel))
    // Buttons without a label all yield null, which makes a set of one and fails. Two different
    // names are enough; equal ones among them are allowed.
    expect(new Set(names).size).toBeGreaterThan(1)
  }
  await app.open('?screenName=ds_feed')
  await expectNames(/^btn_call /)
  await expectNames(/^btn_add_order /)
  await front(app, 'btn_apply_filter').tap()
  // Two ids in one pattern, so the buttons of both kinds are compared with each other.
  await expectNames(/^(remove_commodity|tap_cancel_location)$/)
  await app.open('?screenName=logistics_booking')
  await expectNames('callDriver')
})
