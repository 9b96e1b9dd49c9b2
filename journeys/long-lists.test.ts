import { type App, expect, journey } from './support/app'

const names = (app: App) => app.find('tv_party_name')

const scrollBy = (app: App, distance: number) =>
  names(app)
    .first()
    .evaluate((name, pixels) => name.closest('.overflow-y-auto')!.scrollBy(0, pixels), distance)

journey('after a page that failed, a little scrolling asks for it again', async ({ app, sandbox }) => {
  const path = '/account/filter/la'
  await app.signIn('ca', { parties: 45 })
  await app.open()
  await app.tap('tab_counterparties')
  await expect.poll(() => names(app).count()).toBeGreaterThan(10)
  const endFailure = await sandbox.rule({ service: 'APP', path, status: 500 })
  await expect.poll(() => scrollBy(app, 5000).then(() => names(app).count())).toBe(20)
  await app.page.getByRole('button', { name: 'Try Again' }).waitFor()
  await scrollBy(app, 5000)
  await app.rest()
  await endFailure()
  const asked = (await sandbox.requests({ path })).length
  await scrollBy(app, -200)
  await app.rest()
  expect(await sandbox.requests({ path })).toHaveLength(asked)
  await scrollBy(app, 200)
  await expect.poll(() => names(app).count()).toBeGreaterThan(20)
})
