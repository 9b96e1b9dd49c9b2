import { type App, expect, front, frontPage, journey } from './support/app'
import { tapAgain } from './support/steps'

async function openRewards(app: App) {
  await app.open()
  await app.tap('my_profile')
  await front(app, 'optionReferAndEarn').tap()
  await front(app, 'redeemableAmount').waitFor()
}

journey('a trader has his reward paid out after his KYC: once, though the answer is lost', async ({ app, sandbox }) => {
  const { mobile, user_id, token } = await app.signIn('ca', { referrals: 3 })
  await fetch(`${sandbox.origin}/services/app/account/la/bank/list/add/${user_id}`, {
    method: 'POST',
    headers: { authorization: `Token ${token}` },
    body: JSON.stringify({
      bank_account_holder_name: 'Ramesh Gupta',
      bank_account_number: '30114250120',
      bank_ifsc_code: 'SBIN0001274',
    }),
  })
  await openRewards(app)
  await front(app, 'btnRedeem').tap()
  await frontPage(app).getByText('You cannot redeem the amount').waitFor()
  await front(app, 'btnNotNow').tap()

  // The app hasn't been told of it yet.
  await sandbox.call('PATCH', `traders/${mobile}`, { kyc: { kyc_status: 'success', data_upload_completed: true } })
  await tapAgain(app, 'btnRedeem')
  await front(app, /^itemBankDetails/).tap()
  await front(app, 'btnContinue').tap()
  await frontPage(app).getByText('redeem ₹300').waitFor()
  const path = `/redeem/create/${user_id}`
  await sandbox.rule({ service: 'APP', path, lost: true, times: 1 })
  await app.passTime(2000)
  await front(app, 'btnRedeemAmount').tap()
  await front(app, 'itemRedemption').waitFor()
  expect(await front(app, 'itemRedemption').allInnerTexts()).toEqual([expect.stringContaining('₹300')])
  await expect.poll(() => front(app, 'redeemableAmount').innerText()).toBe('₹0')
  expect(await sandbox.requests({ path })).toHaveLength(1)
  // Its account is shown, and half a second later he can put it away again.
  for (const isShown of ['true', 'false']) {
    await front(app, 'btnRedemption').tap()
    await expect.poll(() => front(app, 'btnRedemption').getAttribute('aria-expanded')).toBe(isShown)
    await app.passTime(500)
  }
})

journey('an invitation is a picture with the link by which the inviter is known', async ({ app }) => {
  await app.signIn('la')
  await app.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openRewards(app)
  const picture = app.page.waitForEvent('download')
  await front(app, 'btnReferNow').tap()
  expect((await picture).suggestedFilename()).toMatch(/\.png$/)
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toMatch(/Join me: .+\?invitedby=ZRV\d+$/)
})

journey('a trader is asked once how he likes the app, and says what should be better', async ({ app, sandbox }) => {
  const { mobile } = await app.signIn('la', { parties: 1 })
  await sandbox.call('PATCH', `traders/${mobile}`, { configuration: { rating_actions: ['PARTY_ADDED'] } })
  await app.open()
  await app.tap('tab_counterparties')
  await app.find('add_new').last().getByRole('button').tap()
  await app.find('add_1').waitFor()
  await app.find('add_new').last().getByRole('button').tap()
  await app.find('phone_text').fill('9000000012')
  await app.tap('add_agent')
  await app.tap('add_this_contact')

  await front(app, 'rating2').tap()
  await front(app, 'btnSubmitFeedback').tap()
  await app.page.getByText('Please select tags!').waitFor()
  await front(app, 'tag1').tap()
  const endFailure = await sandbox.rule({ service: 'APP', path: '/v2/account/app/submitfeedback', status: 500 })
  await tapAgain(app, 'btnSubmitFeedback')
  await app.page.getByText('Something went wrong.').waitFor()
  await endFailure()
  await tapAgain(app, 'btnSubmitFeedback')
  await app.page.getByText('Thank you for your feedback').waitFor()
  const [sent] = await sandbox.requests({ path: '/v2/account/app/submitfeedback' })
  expect(sent?.body).toEqual({ rating: '3.0', comment: '', tags: ['Mandi rates'] })

  expect(await app.page.evaluate(() => localStorage.getItem('ratingPopUpScreen'))).not.toContain('PARTY_ADDED')
})
