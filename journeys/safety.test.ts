import { expect, journey } from './support/app'

const details = (own: string) => `
  <p style="color:red; background:url(//spy.example/1); background:var(--x, url(//spy.example/2))">A grade</p>
  <img src="https://spy.example/3" alt="Sacks"><picture><source srcset="https://spy.example/4"><img src="${own}"></picture>
  <table background="https://spy.example/5"><tr><td style='list-style:url("https://spy.example/6")'>Nashik</td></tr></table>
  <a href="tel:**21*9876543210%23">Call</a>`

journey('whoever has described the goods of an order does not learn when it is read', async ({ app, sandbox }) => {
  const asked: string[] = []
  await app.context.route('https://spy.example/**', (route) => {
    asked.push(route.request().url())
    return route.abort()
  })
  const reply = { data: { is_mq: true, status: 'approved', feed_html_data: details('/icon-192.png') } }
  await sandbox.rule({ service: 'APP', path: '/order/details/*', reply })
  await app.signIn('ca', { parties: 1, orders: 1 })
  await app.open()
  await app.tap('tab_orders')
  await app.page.getByTestId(/^order_/).tap()
  const words = app.page.getByText('A grade')
  await words.scrollIntoViewIfNeeded()
  expect(await words.evaluate((element) => getComputedStyle(element).color)).toBe('rgb(255, 0, 0)')
  expect(await app.page.getByText('Call', { exact: true }).getAttribute('href')).toBe('tel:219876543210')
  await app.page.getByText('Sacks').waitFor()
  const own = app.page.locator('img[src="/icon-192.png"]')
  await expect.poll(() => own.evaluate((picture: HTMLImageElement) => picture.naturalWidth)).toBeGreaterThan(0)
  expect(asked).toEqual([])
})

journey('a script that has slipped into the page does not run', async ({ app }) => {
  await app.open()
  const hasRun = await app.page.evaluate(() => {
    document.body.append(document.createRange().createContextualFragment('<script>slipped = true</script>'))
    return 'slipped' in window
  })
  expect(hasRun).toBe(false)
  expect(app.errors.splice(0)).toHaveLength(1)
})
