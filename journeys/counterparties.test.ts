/*
 * Journeys through the list of counterparties: searching, filtering, and reading it without a
 * network. The count and the names shown are compared with the number of parties given at sign-in.
 * Holding an answer back, going offline and breaking every request show what the list does while
 * the back end is silent.
 */
import { type App, expect, journey } from './support/app'

/**
 * The exact text matters: without it, "12 Suppliers" would also pass for "2 Suppliers".
 */
const countBecomes = (app: App, text: string) =>
  app
    .find('tv_party_count')
    .and(app.page.getByText(text, { exact: true }))
    .waitFor()

const names = (app: App) => app.find('tv_party_name').allTextContents()

/**
 * Moves the time on after typing, so that the count is read when the search has had its turn.
 * Leaving the search needs the same.
 */
async function search(app: App, text: string) {
  await app.tap('search')
  await app.find('etSearch').fill(text)
  await app.passTime(700)
}

journey(
  'a buyer finds a supplier by name and by filter, and a new start shows him everybody',
  async ({ app, sandbox }) => {
    await app.signIn('ca', { parties: 25, orders: 12 })
    await app.open()
    // Keeps the list from coming until `letGo`, so the filter is opened while nothing is known
    // yet.
    const letGo = await sandbox.rule({ service: 'APP', path: '/account/filter/la', hold: true })
    await app.tap('tab_counterparties')
    // There may be many: the list isn't empty before it has come.
    await app.tap('filter')
    await app.find('payment_due').waitFor()
    await app.back()
    await letGo()
    await countBecomes(app, '25 Suppliers')

    await search(app, 'kiran')
    await countBecomes(app, '2 Suppliers')
    expect(await names(app)).toEqual([expect.stringContaining('Kiran'), expect.stringContaining('Kiran')])
    await app.back()
    await app.passTime(700)
    await countBecomes(app, '25 Suppliers')

    await app.tap('filter')
    await app.tap('payment_due')
    await app.tap('applyFilter')
    // Of the 25 suppliers 12 have a payment due, and the button shows that one filter is set.
    await countBecomes(app, '12 Suppliers')
    expect(await app.find('filter').textContent()).toBe('1')

    await app.open()
    await app.tap('tab_counterparties')
    await countBecomes(app, '25 Suppliers')
    // The last request is the one after the new start. The list must be asked for without the
    // filter, not just look complete.
    const [last] = (await sandbox.requests({ path: '/account/filter/la' })).slice(-1)
    expect(last?.query).not.toHaveProperty('due_amount')
  },
)

journey('a supplier finds his buyers without a network', async ({ app }) => {
  await app.signIn('la', { parties: 9 })
  await app.open()
  await app.tap('tab_counterparties')
  await countBecomes(app, '9 Buyers')
  // The first copy waits for the database to be loaded.
  await expect.poll(() => app.page.evaluate('localStorage.loader_or_buyer_total_count')).toBe('9')
  await app.context.setOffline(true)
  const name = (await names(app))[3]!
  await search(app, name)
  await countBecomes(app, '1 Buyer')
  expect(await names(app)).toEqual([name])

  // Often the phone believes in a connection that leads nowhere.
  await app.context.route('**', (route) => route.abort())
  await app.context.setOffline(false)
  await app.back()
  await app.passTime(700)
  await countBecomes(app, '9 Buyers')
})
