import { cpSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { inject } from 'vitest'
import { StaticFolder, startSandbox } from '../sandbox/server'
import { App, builtApp, expect, journey } from './support/app'
import { SandboxControl } from './support/sandbox'

const title = (app: App) => app.page.title()
const isKept = 'navigator.serviceWorker.ready.then(() => true)'

/**
 * Asks for a newer version and tells what has become of it. A page that is opened while the workers take turns hangs
 * when a browser is steered, and only then.
 */
const update = `navigator.serviceWorker.ready.then(async (registration) => {
  await registration.update()
  const { installing } = registration
  if (!installing) return 'none'
  return new Promise((resolve) => {
    installing.onstatechange = () => {
      if (['activated', 'redundant'].includes(installing.state)) resolve(installing.state)
    }
  })
})`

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

journey('a newer version waits for the next start, and half of one never comes', async ({ task, onTestFinished }) => {
  const folder = mkdtempSync(join(tmpdir(), 'zorvi-'))
  let server = await startSandbox({ port: 0, app: builtApp, print: () => {} })
  const { port } = server
  const app = await App.onNewPhone(new SandboxControl(`http://localhost:${port}`), task.name)
  onTestFinished(async () => {
    await app.context.close()
    await server.close()
    rmSync(folder, { recursive: true })
  })
  const publish = async (name: string, change?: () => void) => {
    cpSync(inject('appFolder'), folder, { recursive: true })
    const edit = (file: string, from: RegExp, to: string) =>
      writeFileSync(join(folder, file), readFileSync(join(folder, file), 'utf8').replace(from, to))
    edit('index.html', /<title>.*?</, `<title>${name}<`)
    edit('sw.js', /"version":"\w+"/, `"version":"${name}"`)
    change?.()
    await server.close()
    server = await startSandbox({ port, app: new StaticFolder(folder), print: () => {} })
  }

  await app.open()
  await app.page.evaluate(isKept)
  await publish('Half', () => {
    const sheet = readdirSync(join(folder, 'assets')).find((name) => name.endsWith('.css'))!
    rmSync(join(folder, 'assets', sheet))
    const worker = join(folder, 'sw.js')
    writeFileSync(worker, readFileSync(worker, 'utf8').replaceAll(sheet, `new-${sheet}`))
  })
  expect(await app.page.evaluate(update)).toBe('redundant')
  await app.page.reload()
  expect(await title(app)).toBe('Zorvi')

  await publish('Next')
  expect(await app.page.evaluate(update)).toBe('activated')
  expect(await title(app)).toBe('Zorvi')
  await app.page.reload()
  expect(await title(app)).toBe('Next')
})
