import { type App, expect, front, frontPage, journey } from './support/app'
import { leaveFor, tapAgain } from './support/steps'

/** As the browser does it: the keyboard takes its part of the window. */
const openKeyboard = (app: App) => app.page.setViewportSize({ width: 360, height: 300 })

/** From the start of the app to the step that asks for the amount. */
async function enterDetails(app: App) {
  await app.signIn('ca', { parties: 1, orders: 1 })
  await app.open()
  await app.tap('tab_orders')
  await front(app, 'add_new').tap()
  await front(app, 'select_agent_1').tap()
  await front(app, 'btnContinue').tap()
  await front(app, 'etAmount').waitFor()
}

/** What is seen at the middle of an element, so that neither a bar nor a message lies over it. */
const isInSight = (app: App, text: string) =>
  frontPage(app)
    .getByText(text)
    .evaluate((element) => {
      const { left, top, width, height } = element.getBoundingClientRect()
      return document.elementsFromPoint(left + width / 2, top + height / 2)[0] === element
    })

journey('a copied amount is taken, a sum is refused, and what is wrong stays above the keyboard', async ({ app }) => {
  await enterDetails(app)
  const amount = front(app, 'etAmount')
  const paste = async (text: string) => {
    await amount.selectText()
    await app.page.keyboard.insertText(text)
    return amount.inputValue()
  }
  await openKeyboard(app)
  expect(await paste('₹ १,२५०')).toBe('1,250')
  expect(await paste('5000 + 200')).toBe('1,250')
  await expect.poll(() => isInSight(app, 'Please enter one amount in whole rupees')).toBe(true)
  expect(await paste('Rs. 99999999/-')).toBe('9,99,99,999')
  const isErrorInSight = () => isInSight(app, 'Amount cannot exceed 1,00,00,000')
  await expect.poll(isErrorInSight).toBe(true)

  // Held sideways, the phone has hardly room for more than the field.
  await app.page.setViewportSize({ width: 740, height: 142 })
  await expect.poll(isErrorInSight).toBe(true)
  expect(await frontPage(app).boundingBox()).toMatchObject({ width: 740 })
})

journey('an amount goes on as he means it: "45,000." without its point, and "45.000" not at all', async ({ app }) => {
  await enterDetails(app)
  const amount = front(app, 'etAmount')
  await front(app, 'date').fill('2024-03-05')
  const type = async (text: string) => {
    await amount.fill('')
    await amount.pressSequentially(text)
  }
  for (const text of ['45.000', '45.500']) {
    await type(text)
    await frontPage(app).getByText('Please enter one amount in whole rupees').waitFor()
    expect(await amount.inputValue()).toBe(text)
    expect(await front(app, 'btnContinue').isDisabled()).toBe(true)
  }
  await type('45000.')
  await front(app, 'btnContinue').tap()
  await front(app, 'btnConfirm').waitFor()
  expect(await amount.inputValue()).toBe('45,000')
})

journey('a quick second tap on an amount that stands in the last step places the caret at its end', async ({ app }) => {
  await enterDetails(app)
  await front(app, 'etAmount').fill('125000')
  await front(app, 'date').fill('2024-03-05')
  await tapAgain(app, 'btnContinue')
  await front(app, 'btnConfirm').waitFor()
  await app.rest()
  const { x, y, height } = (await front(app, 'etAmount').boundingBox())!
  for (let tap = 0; tap < 2; tap++) await app.page.touchscreen.tap(x + 140, y + height / 2)
  await app.rest()
  await app.page.keyboard.type('5')
  expect(await front(app, 'etAmount').inputValue()).toBe('12,50,005')
})

journey('a keyboard that composes digits as a word makes no other amount of them', async ({ app }) => {
  await enterDetails(app)
  const amount = front(app, 'etAmount')
  const keyboard = await app.context.newCDPSession(app.page)
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  await amount.tap()
  // The field refuses the 5 behind the point: there the keyboard begins another word.
  for (const word of ['1', '15', '150', '1500', '1500.', '1500.5', '0']) await compose(word)
  expect(await amount.inputValue()).toBe('1,500.')
  // The third digit brings back the two that were refused, while the word still goes on.
  await amount.fill('')
  for (const word of ['4', '45', '45.', '45.5', '0', '0']) await compose(word)
  expect(await amount.inputValue()).toBe('45.500')

  await amount.fill('1234')
  await amount.evaluate((field: HTMLInputElement) => field.setSelectionRange(3, 3))
  for (const digit of ['9', '8']) {
    await compose(digit)
    await keyboard.send('Input.insertText', { text: digit })
  }
  expect(await amount.inputValue()).toBe('1,29,834')
})

journey(
  'his first key takes the place of the amount that was filled in for him, unless he has tapped again',
  async ({ app, sandbox }) => {
    await app.signIn('ca', { parties: 1, orders: 1 })
    await app.open()
    await app.tap('tab_orders')
    await front(app, /^pay_/).tap()
    const amount = front(app, 'etPayableAmount')
    const tapText = () => amount.tap({ position: { x: 20, y: 20 } })
    await tapText()
    await app.page.keyboard.insertText('5000 200')
    await app.page.keyboard.type('6000')
    expect(await amount.inputValue()).toBe('6,000')

    await app.back()
    await app.passTime(1500)
    await front(app, /^pay_/).tap()
    await tapText()
    await sandbox.rule({ service: 'APP', path: '/order/details/*', reply: { data: { unsettled_amount: '700' } } })
    await leaveFor(app, 3_600_000)
    await expect.poll(() => amount.inputValue()).toBe('700')
    const getSelected = () => app.page.evaluate('getSelection().toString()')
    expect(await getSelected()).toBe('700')
    // Two quick taps would select a word.
    await app.rest()
    await tapText()
    expect(await getSelected()).toBe('')
  },
)

journey(
  'what is said of a wrong code lies neither under the keyboard nor under a message',
  async ({ app, sandbox }) => {
    await sandbox.rule({ service: 'SMS', hold: true })
    await app.store({ languageSelected: true, languageCode: 'en' })
    await app.open()
    await app.tap('btnIntro')
    await front(app, 'etMobileNumber').fill('9000000004')
    await front(app, 'btnContinue').tap()
    const code = front(app, 'tvEnterOTP')
    await code.fill((await sandbox.code('9000000004')) === '000000' ? '000001' : '000000')
    await front(app, 'btnContinue').tap()
    const message = app.page.getByText('Wrong OTP entered')
    await message.waitFor()
    await code.tap()
    await openKeyboard(app)
    await expect.poll(() => isInSight(app, 'The OTP you have entered is incorrect')).toBe(true)
    const error = (await front(app, 'tvWrongOTP').boundingBox())!
    expect((await message.boundingBox())!.y).toBeGreaterThan(error.y + error.height)
  },
)

/** Texts of the page in front that leave the window, or end before their last letter. */
const cutTexts = `(() => {
  const page = document.querySelector('[data-front=true]')
  const texts = document.createTreeWalker(page, NodeFilter.SHOW_TEXT)
  const cut = []
  while (texts.nextNode()) {
    const line = document.createRange()
    line.selectNodeContents(texts.currentNode)
    const { left, right, width, height } = line.getBoundingClientRect()
    const { parentElement } = texts.currentNode
    const isSeen = width > 1 && height > 1 && !parentElement.closest('.sr-only, .tight\\\\:sr-only')
    const isShortened = getComputedStyle(parentElement).textOverflow === 'ellipsis' && right > parentElement.getBoundingClientRect().right + 1
    if (isSeen && (left < 0 || right > innerWidth || isShortened)) cut.push(texts.currentNode.textContent)
  }
  return cut
})()`

const enlargeLetters = (app: App, size: string) =>
  app.context.addInitScript((fontSize) => {
    addEventListener('DOMContentLoaded', () => Object.assign(document.documentElement.style, { fontSize }))
  }, size)

async function expectWhole(app: App, id: string) {
  await front(app, id).first().waitFor()
  // On a busy machine the page may still be on its way into the window.
  await expect.poll(() => app.page.evaluate(cutTexts)).toEqual([])
}

journey.for([
  ['letters twice as large', 360, '200%'],
  ['the page at 150 %', 240, '100%'],
] as const)('%s: nothing is cut, from the tabs to the last step of an order', async ([, width, size], { app }) => {
  await app.page.setViewportSize({ width, height: 493 })
  await enlargeLetters(app, size)
  await app.signIn('ca', { parties: 2, orders: 2 })
  await app.open()
  await app.tap('tab_orders')
  await expectWhole(app, 'add_new')
  await front(app, 'add_new').tap()
  await expectWhole(app, 'select_agent_1')
  await front(app, 'select_agent_1').tap()
  await expectWhole(app, 'add_photo')
  await front(app, 'btnContinue').tap()
  await front(app, 'etAmount').fill('9999999')
  await front(app, 'date').fill('2024-03-05')
  await expectWhole(app, 'etAmount')
  await front(app, 'btnContinue').tap()
  await expectWhole(app, 'btnConfirm')
})

journey('in large letters the long words of Tamil are read whole too, in titles and above fields', async ({ app }) => {
  await app.page.setViewportSize({ width: 320, height: 568 })
  await enlargeLetters(app, '130%')
  await app.signIn('ca', { language: 'ta', referrals: 1 })
  await app.open('?screenName=bank_details_add')
  await expectWhole(app, 'etAccountNumber')
  await app.open('?screenName=referral_details')
  await front(app, 'itemReward').waitFor()
  const title = frontPage(app).getByRole('heading', { level: 1 })
  await expect.poll(async () => (await title.boundingBox())!.height).toBeLessThan(70)
})

/** Safari lays it over the page and moves the window; there the page hears only of a smaller part in sight. */
const layKeyboard = `
  const view = Object.assign(new EventTarget(), { height: innerHeight, pageTop: 0, scale: 1 })
  Object.defineProperty(window, 'visualViewport', { value: view })
  window.layKeyboard = (place) => Object.assign(view, place).dispatchEvent(new Event('resize'))`

journey(
  'a keyboard that is laid over the page covers neither the field nor the button at the foot',
  async ({ app }) => {
    await app.context.addInitScript(layKeyboard)
    await app.store({ languageSelected: true, languageCode: 'en' })
    await app.open()
    await app.tap('btnIntro')
    await front(app, 'etMobileNumber').tap()
    const bottomOf = async (id: string) => {
      const { y, height } = (await front(app, id).boundingBox())!
      return y + height
    }
    const before = await bottomOf('btnContinue')
    await app.page.evaluate('layKeyboard({ height: 400, pageTop: 30 })')
    await expect.poll(() => bottomOf('btnContinue')).toBeLessThan(430)
    expect(await bottomOf('etMobileNumber')).toBeLessThan(430 - 64)
    await app.page.evaluate('layKeyboard({ height: innerHeight, pageTop: 0 })')
    await expect.poll(() => bottomOf('btnContinue')).toBe(before)
  },
)
