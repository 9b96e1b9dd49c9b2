import { journey } from './support/app'

journey('a language whose file was lost on its way is spoken a little later', async ({ app }) => {
  await app.signIn('ca', { language: 'ta' })
  let tries = 0
  await app.context.route(/\/assets\/ta-.*\.js$/, (route) => {
    tries += 1
    return tries === 1 ? route.abort() : route.continue()
  })
  await app.open()
  await app.find('tab_home').getByText('Home').waitFor()
  await app.passTime(3000)
  await app.find('tab_home').getByText('ஹோம்').waitFor()
})
