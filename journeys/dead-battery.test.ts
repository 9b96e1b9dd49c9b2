import { type App, expect, front, frontPage, pickFile } from './support/app'
import { journey, type MortalPhone } from './support/mortal-phone'
import {
  atGateway,
  describeAccount,
  giveSuppliersAccounts,
  preparePayment,
  readsWhatMayBeThere,
  sees,
  tapAgain,
} from './support/steps'

/** He has been signed in for long: that lies on the disk. */
async function signIn(phone: MortalPhone) {
  const app = await phone.switchOn()
  const { token } = await app.signIn('ca', { parties: 1, orders: 1 })
  await giveSuppliersAccounts(app, token)
  await phone.switchOff()
}

async function openOnSlowPhone(phone: MortalPhone) {
  const app = await open(phone)
  await phone.slowDown()
  return app
}

async function open(phone: MortalPhone) {
  const app = await phone.switchOn()
  await app.open()
  return app
}

/** What goes out waits a second for the phone's disk. Here it waits for as long as a busy machine takes. */
const waitForDisk = (app: App) =>
  app.page.evaluate(() => {
    const { setTimeout } = window
    const patient = (act: () => void, delay = 0) => (delay < 1000 ? setTimeout(act, delay) : 0)
    Object.assign(window, { setTimeout: patient })
  })

/** All but the tap that sends the order. */
async function fillInOrder(app: App, amount: string) {
  await app.tap('fab_add_order')
  await front(app, 'select_agent_1').tap()
  await front(app, 'add_photo').tap()
  await pickFile(app)
  await front(app, 'tv_image_count').waitFor()
  await front(app, 'btnContinue').tap()
  await front(app, 'etAmount').fill(amount)
  await front(app, 'date').fill('2024-03-05')
  await front(app, 'btnContinue').tap()
  await front(app, 'btnConfirm').waitFor()
}

/** Back to where he begins an order, from where one that was on its way would stand. */
async function leaveDoubt(app: App) {
  await readsWhatMayBeThere(app, 'tab_orders')
  await app.tap('tab_home')
}

const creations = (app: App) => app.sandbox.requests({ path: '/v2/order/create/new' })

journey(
  'orders that go out just before the battery dies are the same when he writes them again',
  async ({ mortalPhone }) => {
    await signIn(mortalPhone)
    const app = await openOnSlowPhone(mortalPhone)
    const amounts = ['125000', '90000']
    // If he found them in his list, he would want others.
    await app.sandbox.rule({ service: 'GRAPHQL', operation: 'getAllOrders', hold: true })
    await app.sandbox.rule({ service: 'APP', path: '/v2/order/create/new', hold: true, times: 2 })
    for (const [window, amount] of amounts.entries()) {
      if (window > 0) {
        await app.page.clock.resume()
        app.page = await app.context.newPage()
        await app.open()
        await leaveDoubt(app)
      }
      await fillInOrder(app, amount)
      await waitForDisk(app)
      await tapAgain(app, 'btnConfirm')
      await expect.poll(() => creations(app)).toHaveLength(window + 1)
    }
    await mortalPhone.die()

    const again = await open(mortalPhone)
    // The phone has forgotten, too, that he had read of the first.
    await sees(again, '₹1,25,000')
    await front(again, 'got_it').tap()
    await sees(again, '₹90,000')
    await leaveDoubt(again)
    for (const amount of amounts) {
      await fillInOrder(again, amount)
      await tapAgain(again, 'btnConfirm')
      await sees(again, 'Order Added')
      await again.open()
    }
    expect(new Set((await creations(again)).map(({ headers }) => headers['idempotency-key'])).size).toBe(2)
  },
)

journey('money that the gateway has taken just before the battery dies is not taken again', async ({ mortalPhone }) => {
  await signIn(mortalPhone)
  const app = await openOnSlowPhone(mortalPhone)
  await app.sandbox.rule({ service: 'APP', path: '/order/payment/live/validate/*', status: 500 })
  await app.tap('tab_orders')
  await preparePayment(app)
  await waitForDisk(app)
  await tapAgain(app, 'btnMakePayment')
  await atGateway(app, 'pay')
  const sent = async () => (await app.sandbox.requests({ service: 'APP' })).map(({ path }) => path)
  await expect.poll(sent).toContainEqual(expect.stringContaining('/live/validate/'))
  await mortalPhone.die()

  const again = await open(mortalPhone)
  await sees(again, 'Your money has been taken')
  await front(again, 'got_it').tap()
  await again.tap('tab_orders')
  await preparePayment(again)
  await tapAgain(again, 'btnMakePayment')
  await sees(again, 'Your money has been taken')
  expect(await again.sandbox.requests({ path: '/order/payment/live/initiate/' })).toHaveLength(1)
})

/** What lies in the browser's database. */
const readSafeCopies = (app: App) =>
  app.page.evaluate(async () => {
    const answerTo = <Answer>(asked: IDBRequest<Answer>) =>
      new Promise<Answer>((resolve) => {
        asked.onsuccess = () => resolve(asked.result)
      })
    const database = await answerTo(indexedDB.open('lastingRecords'))
    return JSON.stringify(await answerTo(database.transaction('copies').objectStore('copies').getAll()))
  })

journey('no account number outlasts a logout, also when the battery dies just then', async ({ mortalPhone }) => {
  await signIn(mortalPhone)
  const app = await open(mortalPhone)
  await app.tap('my_profile')
  await front(app, 'optionBankDetails').tap()
  await front(app, 'btnAddNewAccount').tap()
  await describeAccount(app)
  await app.sandbox.rule({ service: 'APP', path: '/account/la/bank/list/add/*', hold: true })
  await front(app, 'btnContinue').tap()
  await expect.poll(() => readSafeCopies(app)).toContain('30114250120')
  await mortalPhone.switchOff()

  const later = await openOnSlowPhone(mortalPhone)
  const isKept = () => later.page.evaluate(() => localStorage.openWishes.includes('30114250120'))
  expect(await isKept()).toBe(true)
  await later.tap('my_profile')
  for (const text of ['Logout', 'YES']) await frontPage(later).getByText(text, { exact: true }).tap()
  await expect.poll(() => readSafeCopies(later)).not.toContain('30114250120')
  await mortalPhone.die()

  const again = await open(mortalPhone)
  expect(await again.page.evaluate(() => localStorage.openWishes)).not.toContain('30114250120')
})

/** Another window writes into the browser's database. Whoever reads there waits, until what comes back is called. */
async function holdSafeCopies({ context }: App) {
  const window = await context.newPage()
  await window.goto('/manifest.webmanifest')
  await window.evaluate(
    () =>
      new Promise<void>((begun) => {
        const opening = indexedDB.open('lastingRecords')
        opening.onsuccess = () => {
          const copies = opening.result.transaction('copies', 'readwrite').objectStore('copies')
          copies.put({ writtenAt: Date.now() + 60_000 }, 'openWishes')
          const goOn = () => {
            if (document.title !== 'done') copies.count().onsuccess = goOn
          }
          goOn()
          begun()
        }
      }),
  )
  return () => window.evaluate("document.title = 'done'")
}

journey('no page opens before it is known what was sent last, also where the phone is slow', async ({ app }) => {
  await app.signIn('ca')
  await app.open()
  const letGo = await holdSafeCopies(app)
  // The code of the app has come late: its services have three seconds.
  await app.passTime(10_000)
  const asked = app.page.waitForRequest('**/remote-config')
  await app.page.goto('/')
  await asked
  await app.passTime(4000)
  await app.rest()
  expect(await app.find('tab_home').count()).toBe(0)
  await letGo()
  await app.find('tab_home').waitFor()
  expect(await app.page.evaluate(() => localStorage.openWishes)).toContain('writtenAt')
})

journey('a phone without room starts, and knows what it has sent', async ({ app }) => {
  await app.signIn('ca', { parties: 1, orders: 1 })
  await app.open()
  // Where it learns that only later, it looks for the order instead of sending it again.
  await expect.poll(() => app.page.evaluate(() => localStorage.keyedServices)).toContain('"APP"')
  await app.page.evaluate(() => {
    for (let size = 5_000_000; size > 0; size = Math.floor(size / 2))
      try {
        localStorage.setItem(`much ${size}`, 'm'.repeat(size))
      } catch {}
  })
  await app.sandbox.rule({ service: 'APP', path: '/v2/order/create/new', hold: true, times: 1 })
  await fillInOrder(app, '125000')
  await waitForDisk(app)
  await tapAgain(app, 'btnConfirm')
  await expect.poll(() => creations(app)).toHaveLength(1)
  await app.open()
  await leaveDoubt(app)
  await fillInOrder(app, '125000')
  await tapAgain(app, 'btnConfirm')
  await sees(app, 'Order Added')
  const keys = (await creations(app)).map(({ headers }) => headers['idempotency-key'])
  expect([keys.length, new Set(keys).size]).toEqual([2, 1])

  const tools = await app.context.newCDPSession(app.page)
  await tools.send('Storage.overrideQuotaForOrigin', { origin: app.sandbox.origin, quotaSize: 1 })
  await app.open()
  await fillInOrder(app, '90000')
  await tapAgain(app, 'btnConfirm')
  await sees(app, 'Order Added')
})
