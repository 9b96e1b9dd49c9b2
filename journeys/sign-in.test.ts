/*
 * Takes a trader from the first opening of the app to a finished sign-in, by typed number, by link
 * or by what the phone knows of him. A journey first puts settings on the phone or rules into the
 * sandbox, then opens the app and taps through it. Afterwards it compares two sides: what the
 * screen and localStorage hold, and which requests have reached the sandbox. Rules that hold or
 * lose an answer must stand before the tap that sends the request.
 */
import { type App, expect, journey } from './support/app'

/** The code screen goes once the code has been accepted. It may stand for a moment only. */
async function passCodeScreen(app: App) {
  const accepted = expect.objectContaining({ reply: expect.objectContaining({ response_code: 80 }) })
  // The accepted reply has to come first: a screen that hasn't appeared yet counts as detached
  // too, so the wait below would pass too early. Earlier refused attempts in the list do no harm,
  // as one match is enough.
  await expect.poll(() => app.sandbox.requests({ path: '/account/verify_otp' })).toContainEqual(accepted)
  await app.find('tvEnterOTP').waitFor({ state: 'detached' })
}

/** The screens before this one are still there, each with a button of its own. */
const goOn = (app: App) => app.find('btnContinue').last().tap()
/**
 * A key that was never written gives null, since JSON.parse(null) is null. A check for false
 * therefore also proves that something was stored.
 */
const stored = (app: App, key: string) => app.page.evaluate(`JSON.parse(localStorage.getItem('${key}'))`)

journey('somebody new picks his language, is introduced and has his code read', async ({ app, sandbox }) => {
  await app.open()
  await app.tap('cvLangItemTamil')
  await app.page.getByText('உங்கள் மொழியைத் தேர்வு செய்யுங்கள்').waitFor()
  await goOn(app)
  await app.page.getByText('ஒவ்வொரு மண்டியின் இன்றைய விலை').waitFor()
  await app.tap('btnIntro')
  // Country code and spaces have to go on the way: the request further down is expected to carry
  // 9876543210.
  await app.find('etMobileNumber').fill('+91 98765 43210')
  await goOn(app)
  await passCodeScreen(app)
  const [verified, ...others] = await sandbox.requests({ path: '/account/verify_otp' })
  expect(verified).toMatchObject({ body: { mobile_number: '9876543210' }, reply: { response_code: 80 } })
  // One verification and no more: a code that was read and sent twice would show up here.
  expect(others).toEqual([])
  expect(await stored(app, 'user_is_registered_key')).toBe(false)
  await expect.poll(() => sandbox.call('GET', 'topics')).not.toEqual({})
})

journey('a wrong code is told, and a message that comes late still lets the trader in', async ({ app, sandbox }) => {
  const mobile = '9000000001'
  // The message is held back until `deliver` is called, so the app can't read the right code
  // before the wrong one has been typed.
  const deliver = await sandbox.rule({ service: 'SMS', hold: true })
  await app.store({ languageSelected: true, languageCode: 'en' })
  await app.open()
  await app.tap('btnIntro')
  await app.find('etMobileNumber').fill(mobile)
  await goOn(app)
  // Surely wrong, whatever the code is: 000000 is typed, or 000001 if the real code happens to be
  // 000000.
  await app.find('tvEnterOTP').fill((await sandbox.code(mobile)) === '000000' ? '000001' : '000000')
  await goOn(app)
  await app.find('tvWrongOTP').waitFor()
  // `count` looks once and doesn't wait, so this must come before the clock jumps on by 31
  // seconds.
  expect(await app.find('tvResendOTP').count()).toBe(0)
  await app.passTime(31_000)
  await sandbox.rule({ service: 'APP', path: '/account/resend_otp', lost: true })
  await app.tap('tvResendOTP')
  await app.page.getByText('It may have worked').waitFor()
  expect(await app.find('tvWrongOTP').count()).toBe(0)
  // Nothing is typed from here on. The accepted verification that follows can come only from the
  // message.
  await deliver()
  await passCodeScreen(app)
  expect(await stored(app, 'mobile_number_key')).toBe(mobile)
  expect(await stored(app, 'user_is_registered_key')).toBe(true)
})

journey(
  'a login link fills in the number, waits for a tap and leaves no trace in the address',
  async ({ app, sandbox }) => {
    // An earlier link, whose screen only a signed-in trader sees.
    await app.store({ DEEP_LINK_OBJECT: '{"screenName":"orders","id":"7"}' })
    await app.open('?screenName=link_login&mob=9000000002&hl=en')
    await expect.poll(() => app.find('etMobileNumber').inputValue()).toBe('9000000002')
    // Time for a request that the app might send by itself. Without it the empty list below would
    // prove little.
    await app.passTime(5000)
    expect(await sandbox.requests({ path: '/account/create_otp' })).toEqual([])
    await goOn(app)
    await passCodeScreen(app)
    const [asked] = await sandbox.requests({ path: '/account/create_otp' })
    expect(asked?.body).toMatchObject({
      mobile_number: '9000000002',
      referral_link: expect.stringContaining('mob=9000000002'),
    })
    expect(new URL(app.page.url()).search).toBe('')
    expect(await stored(app, 'user_is_registered_key')).toBe(true)
  },
)

journey('a login link outlasts a notice of maintenance', async ({ app, sandbox }) => {
  await sandbox.call('PATCH', 'remote-config', { app_maintenance: { active: true } })
  await app.open('?screenName=link_login&mob=9000000002&hl=en')
  await app.page.getByText('We are working on the app').waitFor()
  await sandbox.call('PATCH', 'remote-config', { app_maintenance: { active: false } })
  // The journey doesn't open the link a second time: the number has to come from what the app kept
  // of it during the notice.
  await app.page.getByRole('button', { name: 'Try again' }).tap()
  await expect.poll(() => app.find('etMobileNumber').inputValue()).toBe('9000000002')
})

journey("a stranger's link signs nobody in to his account before a tap", async ({ app, sandbox }) => {
  const mobile = '9000000002'
  const body = JSON.stringify({ mobile_number: mobile })
  // The test asks for the code itself, past the app, so that the link can carry one that belongs
  // to this number.
  await fetch(`${sandbox.origin}/services/app/account/create_otp`, { method: 'POST', body })
  await app.open(`?screenName=auto_login&mob=${mobile}&otp=${await sandbox.code(mobile)}&hl=en`)
  await app.find('etMobileNumber').waitFor()
  await app.passTime(5000)
  expect(await sandbox.requests({ path: '/account/verify_otp' })).toEqual([])
  await goOn(app)
  await passCodeScreen(app)
  expect(await stored(app, 'mobile_number_key')).toBe(mobile)
})

journey('lost answers: his code finds its field, and back leaves no sign-in behind', async ({ app, sandbox }) => {
  await app.store({ languageSelected: true, languageCode: 'en' })
  await app.open()
  await app.tap('btnIntro')
  await app.find('etMobileNumber').fill('5876543210')
  await app.page.getByText('begins with 6, 7, 8 or 9').waitFor()
  await app.find('etMobileNumber').fill('9000000001')
  // The phone believes that it is connected, but his data is used up.
  await app.context.route('**', (route) => route.abort())
  await goOn(app)
  await app.page.getByText('Please check your internet connection').waitFor()
  await app.context.unroute('**')
  await app.passTime(1500)
  // Nobody keeps the function that would release this answer, so it stays out for the rest of the
  // journey.
  await sandbox.rule({ service: 'APP', path: '/account/create_otp', hold: true })
  const answer = await sandbox.rule({ service: 'APP', path: '/account/verify_otp', hold: true })
  await goOn(app)
  // The first tap was cut off before it reached the sandbox, so the second one makes the count 1.
  await expect.poll(() => sandbox.requests({ path: '/account/create_otp' })).toHaveLength(1)
  // He has the message, and the app has no answer.
  await app.passTime(20_000)
  await app.page.getByText('Verifying...').waitFor()
  // He goes back while the verification is still held. Its answer then has to bring him to the
  // home screen all the same, without a second request.
  await app.back()
  await answer()
  await app.find('tab_home').waitFor()
  expect(await sandbox.requests({ path: '/account/verify_otp' })).toHaveLength(1)
})

journey('where the phone can say whose it is, no code is needed', async ({ app, sandbox }) => {
  await sandbox.call('PUT', 'caller-identity', { mobile: '9000000003' })
  await app.store({ languageSelected: true, languageCode: 'en' })
  await app.open()
  await app.tap('btnIntro')
  // The number is read from the phone right after this, so the introduction has to be gone first.
  await app.find('btnIntro').waitFor({ state: 'detached' })
  expect(await stored(app, 'mobile_number_key')).toBe('9000000003')
  expect(await sandbox.requests({ path: '/account/create_otp' })).toEqual([])
})
