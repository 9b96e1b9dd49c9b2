import type { Worker } from 'playwright-core'
import { type App, expect, front, frontPage, journey } from './support/app'
import { leaveFor, waitsFor } from './support/steps'

/** Runs in the page and in its worker. The browser would take each notification away after 25 seconds. */
const keepNotifications = `{
  const { prototype } = ServiceWorkerRegistration
  const { showNotification } = prototype
  prototype.showNotification = function (title, options) {
    return showNotification.call(this, title, { ...options, requireInteraction: true })
  }
}`

/** The part of the app that runs while it is closed. */
async function findWorker(app: App) {
  await app.page.evaluate('navigator.serviceWorker.ready.then(() => true)')
  const phone = await app.context.newCDPSession(await app.context.newPage())
  const found = new Promise<string>((resolve) =>
    phone.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [first] }) => {
      if (first) resolve(first.registrationId)
    }),
  )
  await phone.send('ServiceWorker.enable')
  const registrationId = await found
  const { origin } = app.sandbox
  const ask = <Answer>(question: string) => (app.context.serviceWorkers().at(-1) as Worker).evaluate<Answer>(question)
  await Promise.all([app.page.evaluate(keepNotifications), ask(keepNotifications)])
  return {
    deliver: (topic: string, message: object) =>
      phone.send('ServiceWorker.deliverPushMessage', {
        origin,
        registrationId,
        data: JSON.stringify({ topic, message }),
      }),
    titles: () => ask<string[]>('registration.getNotifications().then((all) => all.map(({ title }) => title).sort())'),
    /** Only a real tap may open a window: gives the address with which the app would be opened. */
    tap: (title: string) =>
      ask<string>(`registration.getNotifications().then((all) => new Promise((resolve) => {
        clients.openWindow = async (address) => resolve(address)
        const notification = all.find(({ title }) => title === '${title}')
        const event = new NotificationEvent('notificationclick', { notification })
        event.waitUntil = (work) => work.catch(() => {}).then(() => resolve(''))
        dispatchEvent(event)
      }))`),
  }
}

/** The phone hears what is sent to its trader. */
const untilHeard = ({ sandbox }: App, userId: string) =>
  expect.poll(async () => Object.values(await sandbox.call<object>('GET', 'topics')).flat()).toContain(userId)

const payment = {
  notification: { title: 'Payment received', body: '₹ 5,000 from Asha' },
  data: { notificationId: '1234567801', id: 'n1', screenName: 'referral_details' },
}
const rates = { data: { notificationId: '1234567802', title: 'Onion is up', body: '₹ 2,000', screenName: 'orders' } }

journey('what is sent to a trader is shown once, and a tap leads to its screen', async ({ app, sandbox }) => {
  await app.context.grantPermissions(['notifications'])
  const { user_id: userId } = await app.signIn('ca')
  await app.open()
  const worker = await findWorker(app)
  await untilHeard(app, userId)
  // On a busy machine one gets lost now and then, and is sent again: one message is one notification.
  const untilShown = (titles: string[], send: () => Promise<unknown>) => {
    let lastSent = Number.NEGATIVE_INFINITY
    const look = async () => {
      const shown = await worker.titles()
      if (shown.length < titles.length && performance.now() - lastSent > 10_000) {
        lastSent = performance.now()
        await send()
      }
      return shown
    }
    return expect.poll(look).toEqual(titles)
  }
  await untilShown(['Payment received'], () => sandbox.call('POST', 'push', { topic: userId, message: payment }))
  await worker.deliver(userId, payment)
  await worker.deliver('somebody else', { notification: { title: 'Not yours' } })
  await untilShown(['Onion is up', 'Payment received'], () => worker.deliver('ca', rates))

  expect(await worker.tap('Payment received')).toBe('')
  await frontPage(app).getByText('Redeemable Earning').first().waitFor()
  const properties = { screen: 'referral_details', payload: '', id: 'n1' }
  await leaveFor(app, 0)
  await expect
    .poll(() => sandbox.call('GET', 'events'))
    .toContainEqual({
      receiver: 'segment',
      name: 'app_notification_click',
      properties: expect.objectContaining(properties),
    })
  await worker.tap('Onion is up')
  await waitsFor(app, front(app, 'tab_orders').and(app.page.locator('[aria-current=page]')))
  expect(await worker.titles()).toEqual([])
})

journey('a notification opens the closed app, and goes with its trader', async ({ app, sandbox }) => {
  await app.context.grantPermissions(['notifications'])
  const { user_id: userId } = await app.signIn('la')
  await app.open()
  await untilHeard(app, userId)
  const worker = await findWorker(app)
  await app.page.goto('about:blank')
  const deliver = async () => {
    await worker.deliver(userId, payment)
    await worker.deliver('la', rates)
    return worker.titles()
  }
  await expect.poll(deliver).toHaveLength(2)
  const address = await worker.tap('Payment received')
  await app.open(address.slice(1))
  await frontPage(app).getByText('Redeemable Earning').first().waitFor()

  await sandbox.rule({ service: 'APP', path: '/account/global/app/config', times: 1, status: 401 })
  await app.open()
  await app.find('btnIntro').waitFor()
  await expect.poll(worker.titles).toEqual([])
  await worker.deliver(userId, payment)
  await app.passTime(1000)
  expect(await worker.titles()).toEqual([])
})

journey('the phone asks for leave with the first tap at home', async ({ app }) => {
  await app.context.addInitScript(`Notification.requestPermission = async () => {
    window.asked = (window.asked ?? 0) + 1
    return 'default'
  }`)
  await app.signIn('la')
  await app.open()
  await front(app, 'tab_home').waitFor()
  expect(await app.page.evaluate('window.asked')).toBeUndefined()
  for (const tab of ['orders', 'payments']) await app.tap(`tab_${tab}`)
  expect(await app.page.evaluate('window.asked')).toBe(1)
})
