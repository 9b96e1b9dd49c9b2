/*
 * Journeys through the bank accounts in a trader's profile: adding, choosing the primary one,
 * deleting, and adding the same one twice. They go from the profile to the list and from there to
 * the form, and judge by the cards in the list. One of them cuts the network while the answer is
 * held back, to see that the account is neither lost nor doubled.
 */
import { type App, expect, front, journey } from './support/app'
import { describeAccount, tapAgain } from './support/steps'

async function openAccounts(app: App) {
  await app.open()
  await app.tap('my_profile')
  await front(app, 'optionBankDetails').tap()
  await front(app, 'btnAddNewAccount').waitFor()
}

/**
 * Also works right after another action in the list. Waiting for the holder's name keeps
 * `describeAccount` from typing before the form stands.
 */
async function openForm(app: App) {
  await tapAgain(app, 'btnAddNewAccount')
  await front(app, 'etHolderName').waitFor()
}

const cards = (app: App) => front(app, /^itemBankDetails/)

journey('a trader keeps his bank accounts: adds them, makes one primary, deletes one', async ({ app }) => {
  await app.signIn('la')
  await openAccounts(app)
  await app.page.getByText('No bank account added').waitFor()
  // The index ends the number, giving 30114250120 and 30114250121, so the two differ in their last
  // digit alone.
  for (const [index, ifscCode] of ['sbin0001274', 'HDFC0000139'].entries()) {
    await openForm(app)
    await describeAccount(app, { number: `3011425012${index}`, ifscCode })
    await front(app, 'btnContinue').tap()
    await cards(app).nth(index).waitFor()
  }
  // Shows the first and last four digits: 30114250120 is read as 3011 and 0120.
  expect(await cards(app).first().innerText()).toContain('3011-XXXX-XXXX-0120')

  await front(app, 'popupMenu').last().tap()
  await front(app, 'btnMakePrimaryEnable').tap()
  await app.page.getByText('Bank set as Primary').waitFor()
  // The primary account moves to the head, so the second one added now stands first.
  expect(await cards(app).first().innerText()).toContain('HDFC0000139')

  await app.passTime(1500)
  await front(app, 'popupMenu').first().tap()
  await front(app, 'btnAccountDelete').tap()
  await front(app, 'delete').tap()
  await app.page.getByText('Bank Account deleted').waitFor()
  // The first card, the HDFC one, was deleted. The code of the other was typed in small letters
  // and is shown in capitals.
  expect(await cards(app).allInnerTexts()).toEqual([expect.stringContaining('SBIN0001274')])
  // The remaining account doesn't become primary by itself.
  expect(await front(app, 'primary').count()).toBe(0)
})

journey('an account whose answer is lost is there once, and nobody is left in doubt', async ({ app, sandbox }) => {
  const { user_id } = await app.signIn('ca')
  await openAccounts(app)
  await openForm(app)
  await describeAccount(app)
  const letGo = await sandbox.rule({ service: 'APP', path: '/account/la/bank/list/add/*', hold: true, lost: true })
  await front(app, 'btnContinue').tap()
  // Makes sure that the request has arrived before the network goes. Cut off earlier, it would
  // test an account that was never sent.
  await expect.poll(() => sandbox.requests({ path: `/account/la/bank/list/add/${user_id}` })).toHaveLength(1)
  await app.context.setOffline(true)
  // Let go while offline, so that the app can neither get the answer nor look it up, and has to
  // show the state as open.
  await letGo()
  await front(app, 'account_state').waitFor()
  await app.context.setOffline(false)
  await app.back()
  await cards(app).first().waitFor()
  expect(await cards(app).count()).toBe(1)
})

journey('whoever adds an account once more, with its name mended, reads that it is there already', async ({ app }) => {
  await app.signIn('la')
  await openAccounts(app)
  await openForm(app)
  await describeAccount(app)
  await front(app, 'btnContinue').tap()
  await cards(app).first().waitFor()
  await openForm(app)
  // Described without details of its own, as before, so the same account is sent a second time.
  await describeAccount(app)
  await front(app, 'btnContinue').tap()
  await app.page.getByText('This account has been added already').waitFor()
  await app.back()
  await cards(app).first().waitFor()
  expect(await cards(app).count()).toBe(1)
})
