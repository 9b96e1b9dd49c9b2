/*
 * Journeys in which a trader adds a counterparty, either from the phone book or by typing a
 * number. Both start on the list of counterparties, whose floating button leads to the phone book,
 * where a second such button leads to the form for a number. The count over the list shows whether
 * somebody was added, and the recorded requests show what was sent and how often.
 */
import { type App, expect, frontPage, journey } from './support/app'

/** The button over the list in front: the list of counterparties and the phone book each have one. */
const tapFloatingButton = (app: App) => app.find('add_new').last().getByRole('button').tap()

/**
 * Waits for the first contact, so that a following tap on the floating button meets the one of the
 * phone book and not that of the list below.
 */
const openPhoneBook = async (app: App) => {
  await tapFloatingButton(app)
  await app.find('add_1').waitFor()
}

const countBecomes = (app: App, text: string) => expect.poll(() => app.find('tv_party_count').textContent()).toBe(text)

/**
 * Needs the form for a new party in front. It ends once the chosen place is shown, as the form
 * isn't ready to be sent before that.
 */
async function chooseCommodityAndPlace(app: App) {
  await app.tap('select_commodity')
  await frontPage(app).getByText('Onion', { exact: true }).tap()
  await app.tap('btnContinue')
  await app.tap('select_location')
  await app.tap('noShareLoc')
  await app.find('etLocationSearch').fill('Lasalgaon')
  await frontPage(app).getByText('Lasalgaon').first().tap()
  await app.tap('btnChooseLocation')
  await app.find('chosen_location').waitFor()
}

journey('a supplier from the phone book is added once, though the answer is lost', async ({ app, sandbox }) => {
  await app.signIn('ca', { parties: 1 })
  await app.open()
  await app.tap('tab_counterparties')
  await openPhoneBook(app)
  // Her first number is a landline.
  await app.tap('add_1')
  expect(await app.find('phone_number_1').isDisabled()).toBe(true)
  await app.tap('phone_number_2')
  await app.find('business_name_text').fill('Deshmukh Onions')
  await chooseCommodityAndPlace(app)
  // The back end hears the first request but its answer goes missing, once. The app then has to
  // send again by itself.
  await sandbox.rule({ service: 'APP', path: '/account/add/party', lost: true, times: 1 })
  await app.tap('add')
  await app.page.getByText('Supplier added successfully').waitFor()
  await countBecomes(app, '2 Suppliers')
  const [sent, again] = await sandbox.requests({ path: '/account/add/party' })
  // The same key on both requests is what lets the back end see a repetition instead of a second
  // supplier.
  expect(again?.headers['idempotency-key']).toBe(sent?.headers['idempotency-key'])
  expect(sent?.body).toEqual({
    user_name: 'Anita Deshmukh',
    mobile_number: '9000000014',
    business_name: 'Deshmukh Onions',
    location: 'Lasalgaon, Maharashtra',
    commodity_id: '2',
    district_id: '102',
    role: 'la',
  })
})

journey('a typed number shows who is registered with it, and who is a counterparty already', async ({ app }) => {
  await app.signIn('la', { parties: 1 })
  await app.open()
  await app.tap('tab_counterparties')
  // The first round adds the number, and the second types the same one again and must be refused.
  for (const isKnown of [false, true]) {
    await openPhoneBook(app)
    await tapFloatingButton(app)
    await app.find('phone_text').fill('9000000012')
    await app.tap('add_agent')
    if (isKnown) await app.page.getByText('This number is among your counterparties already').waitFor()
    else {
      await app.page.getByText('Khan Vegetable House').waitFor()
      await app.tap('add_this_contact')
      await countBecomes(app, '2 Buyers')
    }
  }
  // After the refusal the form is still open and keeps the number, ready to be corrected.
  expect(await app.find('phone_text').inputValue()).toBe('9000000012')
})
