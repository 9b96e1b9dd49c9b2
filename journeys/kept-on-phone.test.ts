import { cpSync, mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { inject } from 'vitest'
import { App, expect, front, frontPage, journey } from './support/app'
import { redBill } from './support/red-bill'
import type { SandboxControl } from './support/sandbox'
import { tapAgain, waitsFor } from './support/steps'
import { startWebServer, types } from './support/web-server'

const title = (app: App) => app.page.title()
const isKept = 'navigator.serviceWorker.ready.then(() => true)'

/** Asks for a newer version, and tells whether all of it has come: `installed`, `redundant` or `none`. */
const update = `navigator.serviceWorker.ready.then(async (registration) => {
  await registration.update()
  const { installing, waiting } = registration
  // The app may have noticed the newer version by itself.
  if (!installing) return waiting?.state ?? 'none'
  return new Promise((resolve) => {
    installing.onstatechange = () => resolve(installing.state)
  })
})`

/**
 * Waits until the version with this title has taken the place of the one before. Phones put a busy worker to sleep, and a
 * browser that is steered never does: it would keep the next from its place. A page that is opened while the workers take
 * turns hangs there, and only there.
 */
async function untilReplaced({ context, page }: App, version: string) {
  const phone = await context.newCDPSession(page)
  await phone.send('ServiceWorker.enable')
  const look = `Promise.all([navigator.serviceWorker.getRegistration(), caches.match('/').then((kept) => kept.text())])
    .then(([{ installing, waiting, active }, kept]) =>
      waiting ? 'waiting' : !installing && kept.includes('<title>${version}<') && active.state)`
  const help = async () => {
    const state = await page.evaluate(look)
    if (state === 'waiting') await phone.send('ServiceWorker.stopAllWorkers').catch(() => {})
    return state
  }
  await expect.poll(help, { interval: 1000 }).toBe('activated')
}

/** A phone, and the server of an operator who keeps to docs/operating.md. */
async function openServer(sandbox: SandboxControl, name: string) {
  const folder = mkdtempSync(join(tmpdir(), 'zorvi-'))
  const newest = join(folder, 'app')
  const edit = (names: RegExp, change: (text: string) => string) => {
    for (const file of readdirSync(newest, { recursive: true, encoding: 'utf8' })) {
      if (!names.test(file)) continue
      writeFileSync(join(newest, file), change(readFileSync(join(newest, file), 'utf8')))
    }
  }
  const publish = (version: string) => {
    cpSync(join(newest, 'assets'), join(folder, 'earlier/assets'), { recursive: true })
    rmSync(newest, { recursive: true })
    cpSync(inject('appFolder'), newest, { recursive: true })
    edit(/^index\.html$/, (page) => page.replace(/<title>.*?</, `<title>${version}<`))
    edit(/^sw\.js$/, (worker) => worker.replace(/"version":"\w+"/, `"version":"${version}"`))
  }
  /** As if something had changed in each of its files: the hash at the end of their names is another one. */
  const publishRenamed = (version: string) => {
    publish(version)
    const names = readdirSync(join(newest, 'assets'))
    const rename = (file: string) => file.replace(/.{4}(?=\.\w+$)/, version)
    for (const file of names) renameSync(join(newest, 'assets', file), join(newest, 'assets', rename(file)))
    edit(/\.(js|html)$/, (text) => names.reduce((changed, file) => changed.replaceAll(file, rename(file)), text))
  }
  cpSync(inject('appFolder'), newest, { recursive: true })
  const server = await startWebServer(folder, sandbox.origin)
  const app = await App.onNewPhone(sandbox, name, server.origin)
  const close = async () => {
    await app.context.close()
    server.close()
    rmSync(folder, { recursive: true })
  }
  return { app, origin: server.origin, folder, newest, edit, publish, publishRenamed, close }
}

const operated = journey.extend<{ operator: Awaited<ReturnType<typeof openServer>> }>({
  operator: async ({ sandbox, task }, use) => {
    const server = await openServer(sandbox, task.name)
    await use(server)
    if (task.result?.state === 'fail') await server.app.screenshot('failed')
    await server.close()
  },
})

journey('can be installed', async ({ app, sandbox }) => {
  await app.open()
  const link = await app.page.locator('link[rel=manifest]').getAttribute('href')
  const { icons, ...manifest } = await (await fetch(sandbox.origin + link)).json()
  expect(manifest).toMatchObject({ name: 'Zorvi', start_url: '/', display: 'standalone' })
  for (const { src, type } of icons) {
    const icon = await fetch(sandbox.origin + src)
    expect(icon.headers.get('content-type')).toContain(type)
  }
})

journey('carries the licences of all that it contains', async ({ sandbox }) => {
  const { dependencies } = JSON.parse(readFileSync('package.json', 'utf8'))
  const licences = await (await fetch(`${sandbox.origin}/licences.txt`)).text()
  expect(Object.keys(dependencies).filter((name) => !licences.includes(`${name} `))).toEqual([])
})

operated('a web server set up like ours sends what a browser can use', async ({ sandbox, operator }) => {
  const { app, origin, newest } = operator
  const files = readdirSync(newest, { recursive: true, encoding: 'utf8' }).filter((name) => name.includes('.'))
  const wrong: string[] = []
  for (const file of files) {
    const { headers } = await fetch(`${origin}/${file}`)
    const isKnown = headers.get('content-type') !== 'application/octet-stream'
    const isPacked = headers.get('content-encoding') === 'gzip'
    const isForGood = headers.get('cache-control')?.includes('immutable')
    if (!isKnown || isPacked === file.endsWith('.png') || isForGood !== file.startsWith('assets')) wrong.push(file)
  }
  expect(wrong).toEqual([])

  const bill = `${origin}/services/store/bill.pdf`
  await fetch(bill, { method: 'PUT', headers: { 'content-type': 'application/pdf' }, body: redBill })
  await sandbox.rule({
    service: 'APP',
    path: '/order/details/*',
    reply: { data: { images: [{ image_id: '1', url: bill }] } },
  })
  await app.signIn('ca', { parties: 1, orders: 1 })
  await app.open()
  await app.tap('tab_orders')
  await app.page.getByTestId(/^order_/).tap()
  await front(app, 'viewImage').tap()
  await front(app, 'closePdf').waitFor()
  await frontPage(app).locator('canvas').waitFor()
})

operated('a start begins again with what a mended server sends', async ({ operator: { app }, onTestFinished }) => {
  const mend = () => types.set('js', 'text/javascript')
  onTestFinished(() => void mend())
  await app.signIn('ca')
  types.set('js', 'text/plain')
  const refused = app.page.waitForEvent('console', (line) => line.text().includes('MIME type'))
  await app.page.goto('/')
  await refused
  mend()
  await waitsFor(app, app.find('tab_home'))
})

operated('a newer version waits for the next start, and half of one never comes', async ({ operator }) => {
  const { app, newest, edit, publish } = operator
  await app.open()
  await app.page.evaluate(isKept)
  publish('Half')
  const sheet = readdirSync(join(newest, 'assets')).find((name) => name.endsWith('.css'))!
  edit(/^sw\.js$/, (worker) => worker.replaceAll(sheet, `new-${sheet}`))
  expect(await app.page.evaluate(update)).toBe('redundant')
  await app.page.reload()
  expect(await title(app)).toBe('Zorvi')

  publish('Next')
  // The browser may have noticed it by itself, and be done already.
  await app.page.evaluate(update)
  await untilReplaced(app, 'Next')
  expect(await title(app)).toBe('Zorvi')
  await app.page.reload()
  expect(await title(app)).toBe('Next')
})

async function chooseLanguage(app: App, name: string) {
  for (const id of ['optionChangeLanguage', `cvLangItem${name}`, 'btnContinue']) await tapAgain(app, id)
}

operated('whose files are gone from the server gets the newer version where he was', async ({ operator }) => {
  const { app, folder, newest, publishRenamed } = operator
  await app.signIn('ca')
  await app.open()
  await app.page.evaluate(isKept)
  await app.tap('my_profile')
  publishRenamed('Next')
  await chooseLanguage(app, 'Tamil')
  await app.page.getByText('மொழி').first().waitFor()
  expect(await title(app)).toBe('Zorvi')

  rmSync(join(folder, 'earlier'), { recursive: true })
  await chooseLanguage(app, 'Kannada')
  // Nobody loses his patience while the newer version is on its way. Once it is there, the app starts anew in his next pause.
  const isReady = 'navigator.serviceWorker.getRegistration().then(({ waiting }) => waiting !== null)'
  await expect.poll(() => app.page.evaluate(isReady)).toBe(true)
  await expect.poll(() => app.passTime(1000).then(() => title(app)), { interval: 500 }).toBe('Next')
  await front(app, 'optionChangeLanguage').getByText('ಭಾಷೆ').first().waitFor()

  // What is missing there too can't be had.
  rmSync(join(newest, 'assets', readdirSync(join(newest, 'assets')).find((file) => file.startsWith('te-'))!))
  await chooseLanguage(app, 'Telugu')
  await waitsFor(app, app.page.getByText('ಏನೋ ತಪ್ಪಾಗಿದೆ'))
  await front(app, 'optionChangeLanguage').getByText('ಭಾಷೆ').first().waitFor()
})

/** Whether the phone keeps a file whose address ends like that. */
const keeps = (app: App, end: RegExp) => async () => {
  const files = await app.page.evaluate(`caches.open('assets').then(async (store) =>
    (await store.keys()).map(({ url }) => url))`)
  return (files as string[]).some((url) => end.test(url))
}

operated('an update brings the languages that he has used, also since it lies ready', async ({ operator }) => {
  const { app, publishRenamed } = operator
  await app.signIn('ca', { language: 'hi' })
  await app.open()
  await app.page.evaluate(isKept)
  await app.open()
  await expect.poll(keeps(app, /\/hi-.*js$/)).toBe(true)
  publishRenamed('Next')
  expect(await app.page.evaluate(update)).toBe('installed')
  expect(await keeps(app, /\/hi-.*Next.js$/)()).toBe(true)
  await app.tap('my_profile')
  await chooseLanguage(app, 'Tamil')
  await front(app, 'optionChangeLanguage').getByText('மொழி').first().waitFor()
  await expect.poll(keeps(app, /\/ta-.*Next.js$/)).toBe(true)

  await app.context.setOffline(true)
  await app.open()
  expect(await title(app)).toBe('Next')
  await app.find('tab_home').getByText('ஹோம்').waitFor()
})
