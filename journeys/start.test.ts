/*
 * Disturbs the start of the app and checks that the trader still gets on: with broken records,
 * late or missing answers, code that doesn't load, a logout elsewhere or a forced update. Most
 * journeys hold or cut off something, look at what stands on the screen meanwhile, then let it
 * through and look again. `holdSettings` and `openInVain` work as a pair: the first keeps the
 * settings back, the second moves the page's clock on until the start goes ahead without them.
 * Holds and routes must be in place before the step that asks for what they stop.
 */
import { type App, expect, front, journey, pickFile } from './support/app'
import type { SandboxControl } from './support/sandbox'
import { backTo, leaveFor, waitsFor } from './support/steps'

/** How often the operator was told of something. */
async function countEvents(sandbox: SandboxControl, wanted: string) {
  const events = await sandbox.call<{ receiver: string; name: string }[]>('GET', 'events')
  return events.filter(({ receiver, name }) => receiver === 'segment' && name === wanted).length
}

/** Not everything comes that a start asks for: after five seconds the app goes on without it. */
async function openInVain(app: App) {
  // Listening begins before the page is opened, or the request could be missed.
  const asked = app.page.waitForRequest('**/remote-config')
  // Not awaited yet: `open` ends when the splash has gone, and that may need the five seconds
  // which pass below.
  const opened = app.open()
  await asked
  await app.passTime(5000)
  await opened
}

journey('neither broken records nor a silent service stop the start', async ({ app, sandbox }) => {
  const button = {
    enable_button: true,
    button_text: 'maintenance_try_again',
    button_action: 'deeplink',
    deeplink: 'javascript:close()',
  }
  const notice = { active: true, data: '<h1>Back at 6</h1>', ...button }
  await sandbox.call('PATCH', 'remote-config', { mandi_rate_banners_config: '{"banners"', app_maintenance: notice })
  const { user_id: user } = await app.signIn('ca')
  const reply = (data: unknown) => JSON.stringify({ user, document: { response_code: 80, data } })
  // Each record is readable JSON with something wrong inside, such as a number where a list
  // belongs. The last two are encoded twice, so a first parse gives a text and not an object.
  const broken = {
    userConfigDataKeyGet: reply({ quantity_units: 5, app_update_text: [], max_images_instance: {} }),
    userSelfDataKeyGet: JSON.stringify({ user, document: { district: 'Pune', business_items: [7] } }),
    homeApiKeyGet: reply('none'),
    DEEP_LINK_OBJECT: JSON.stringify('{"screenName":"auto_login","link":"https://["}'),
    language_data: JSON.stringify('{"en_IN":7}'),
  }
  await app.context.addInitScript((records) => {
    // Such a script runs in frames as well, and the notice is shown in one. It also runs at each
    // load, so the broken records are back whenever the page is opened again.
    if (window === top) Object.assign(localStorage, records)
  }, broken)

  const answerLate = await sandbox.rule({ service: 'LOCALIZE', hold: true })
  await openInVain(app)
  await waitsFor(app, app.page.frameLocator('iframe').getByText('Back at 6'))
  // The button's text is the key maintenance_try_again. The words "Try again" are looked for once
  // the held texts have arrived.
  await answerLate()
  await app.page.getByText('Try again').waitFor()
  await app.tap('button_action')
  // The poll calls this anew at each attempt, so every count follows a fresh `leaveFor`.
  const countNotices = async () => {
    await leaveFor(app, 0)
    return countEvents(sandbox, 'app_maintenance_screen')
  }
  await expect.poll(countNotices).toBe(2)

  // Only the button's action changes. The notice itself has to stay, as the next opening waits for
  // its button.
  await sandbox.call('PATCH', 'remote-config', { app_maintenance: { button_action: 'retry' } })
  await app.open()
  await app.page.getByText('Try again').waitFor()
  await sandbox.call('PATCH', 'remote-config', { app_maintenance: { active: false } })
  await app.tap('button_action')
  await app.find('tab_home').waitFor()
  await app.page.locator('#splash').waitFor({ state: 'detached' })
  await app.leaveForAnotherApp()
  await expect
    .poll(() => sandbox.call('GET', 'crashes'))
    .toContainEqual({ kind: 'log', text: 'screen name: HomeScreen' })
})

/** Keeps the operator's settings on their way, until the function that comes back is called. */
async function holdSettings({ context }: App) {
  let release = () => {}
  const released = new Promise<void>((resolve) => {
    release = resolve
  })
  // The request itself is held, not its answer. Settings patched before the release are therefore
  // what the app receives. With `times: 1` a later request goes straight through.
  await context.route('**/remote-config', (route) => released.then(() => route.continue()), { times: 1 })
  return release
}

journey('a maintenance notice that comes late waits for a form, and goes with the work', async ({ app, sandbox }) => {
  await app.signIn('ca', { parties: 1 })
  let release = await holdSettings(app)
  await openInVain(app)
  await app.tap('fab_add_order')
  await front(app, 'select_agent_1').tap()
  await front(app, 'add_photo').tap()
  await pickFile(app)
  await front(app, 'tv_image_count').waitFor()

  await sandbox.call('PATCH', 'remote-config', { app_maintenance: { active: true, data: '<h1>Back at 6</h1>' } })
  release()
  // Proves that the late settings have arrived. Otherwise the form could still be in front merely
  // because no notice was known yet.
  await expect.poll(() => app.page.evaluate(() => localStorage.app_maintenance)).toContain('Back at 6')
  await app.passTime(5000)
  await front(app, 'tv_image_count').waitFor()
  await backTo(app, 'fab_add_order')
  const notice = app.page.frameLocator('iframe').getByText('Back at 6')
  await waitsFor(app, notice)

  // The settings are held again, so the notice awaited next must come from what the phone has
  // stored. The release then brings the news that the work is over.
  release = await holdSettings(app)
  await openInVain(app)
  await notice.waitFor()
  await sandbox.call('PATCH', 'remote-config', { app_maintenance: { active: false } })
  release()
  await app.find('tab_home').waitFor()
})

journey('a logout in one tab ends the other', async ({ app, sandbox }) => {
  await app.signIn('ca')
  await app.open()
  await app.find('tab_home').waitFor()
  // A page of the same context shares localStorage with the first, as two tabs of one browser do.
  const otherTab = await app.context.newPage()
  await otherTab.goto('/')
  await otherTab.getByTestId('tab_home').waitFor()
  await expect.poll(async () => (await sandbox.requests({ path: '/homeconfig' })).length).toBe(2)

  // Refused once only: one tab gets the 401, and the other has to learn of the logout without a
  // refusal of its own.
  await sandbox.rule({ service: 'APP', path: '/account/global/app/config', times: 1, status: 401 })
  await app.open()
  for (const tab of [app.page, otherTab]) await tab.getByTestId('btnIntro').waitFor()
  // The start that was under way doesn't bring the next screen a second time.
  await app.passTime(5000)
  // The index gives the expected total: 1 after the first tab has been left, 2 after the second. A
  // screen reported twice would break the count.
  for (const [tabsBefore, tab] of [app.page, otherTab].entries()) {
    app.page = tab
    await app.leaveForAnotherApp()
    await expect.poll(() => countEvents(sandbox, 'app_onboarding_screen')).toBe(tabsBefore + 1)
  }
})

journey('a start of which only the beginning arrives can be tried again', async ({ app }) => {
  await app.signIn('ca')
  // Lets through the assets whose names begin with index or rolldown-runtime, and cuts off the
  // others: assets/orders-tab.js would fail, assets/index.js would load.
  const rest = /assets\/(?!index|rolldown-runtime)/
  await app.context.route(rest, (route) => route.abort())
  await app.open()
  const tryAgain = app.page.getByRole('button')
  await tryAgain.waitFor()
  await app.context.unroute(rest)
  await tryAgain.tap()
  await app.find('tab_home').waitFor()
})

journey('a page whose code was cut off opens at the next try', async ({ app }) => {
  await app.signIn('ca')
  await app.open()
  const code = /orders-tab/
  // Set after the start, so that the home screen opens as usual and the failure falls on the
  // orders page.
  await app.context.route(code, (route) => route.abort())
  await app.tap('tab_orders')
  const tryAgain = app.page.getByRole('button', { name: 'Try again' })
  await tryAgain.waitFor()
  await app.context.unroute(code)
  await tryAgain.tap()
  await app.page.getByText('No Orders added by you').waitFor()
})

journey('an update waits for the home screen, and lets the trader on where there is none', async ({ app, sandbox }) => {
  const { mobile } = await app.signIn('ca', { parties: 1 })
  await app.open()
  await app.find('fab_add_order').waitFor()
  await sandbox.call('PATCH', `traders/${mobile}`, { configuration: { force_android_version: 99_999_999 } })
  // Held until the form is open, so that the forced version becomes known while the home screen is
  // covered.
  const answer = await sandbox.rule({ service: 'APP', path: '/account/app/config', hold: true })
  await app.tap('tab_orders')
  await app.tap('tab_home')
  await app.tap('fab_add_order')
  await front(app, 'select_agent_1').waitFor()
  await answer()
  // The answer must be through before its lack of effect means anything. With no request yet,
  // `status` is undefined and the poll goes on.
  await expect.poll(async () => (await sandbox.requests({ path: '/account/app/config' })).at(-1)?.status).toBe(200)
  await app.passTime(1500)
  expect(await app.find('update').count()).toBe(0)
  await app.back()
  await app.tap('update')
  await app.page.getByText('The update is not available yet').waitFor()
  await app.find('tab_home').waitFor()
})

journey('what is said while the mark stands is shown when it has gone', async ({ app, sandbox }) => {
  await app.signIn('ca')
  await sandbox.rule({ service: 'LOCALIZE', reply: { response_code: 81 } })
  // The clock stands still from here, and the splash with it. The time lies a minute ahead because
  // a clock can't be paused in its past.
  await app.page.clock.pauseAt(Date.now() + 60_000)
  // Not `app.open`, which waits for the splash to go and would wait in vain while the clock
  // stands.
  await app.page.goto('/')
  // The home screen has been drawn under the mark: everything has been answered.
  await app.find('tab_home').waitFor()
  const message = app.page.getByText('Something went wrong')
  expect([await app.page.locator('#splash').count(), await message.count()]).toEqual([1, 0])
  // The wait for the message starts along with the clock, so a message that stays only briefly
  // isn't missed.
  await Promise.all([message.waitFor(), app.page.clock.resume()])
  expect(await app.page.locator('#splash').count()).toBe(0)
})
