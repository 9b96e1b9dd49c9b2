import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import { redBill } from './support/red-bill'
import { tapAgain } from './support/steps'

const named = (name: string, mimeType: string, content: string | Buffer) => ({
  name,
  mimeType,
  buffer: Buffer.from(content as string),
})

/** A single green point. */
const png = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)

/** The first bytes of each object in the store say what it is. */
async function storedFiles({ sandbox }: App) {
  const objects = await sandbox.call<{ key: string }[]>('GET', 'objects')
  const reading = objects.map(async ({ key }) => {
    const answer = await fetch(`${sandbox.origin}/services/store/${key}`)
    return `${key.replace(/^.*\./, '')} ${Buffer.from(await answer.arrayBuffer()).toString('latin1', 0, 3)}`
  })
  return Promise.all(reading)
}

const jpeg = 'jpg \xff\xd8\xff'

async function openPhotoStep(app: App) {
  await app.signIn('la', { parties: 1, orders: 1 })
  await app.open()
  await app.tap('tab_orders')
  await front(app, 'add_new').tap()
  await front(app, 'select_agent_1').tap()
}

async function add(app: App, file: ReturnType<typeof named>, source?: string) {
  await app.passTime(1500)
  await front(app, /^add_(photo|more)$/).tap()
  await pickFile(app, file, source)
}

journey('what is no photo or document is refused at once, and the rest can be read everywhere', async ({ app }) => {
  await openPhotoStep(app)
  const heic = 'ftypheic\0\0\0\0mif1heic'
  for (const file of [
    named('empty.jpg', 'image/jpeg', ''),
    named('list.jpg', 'image/jpeg', 'Onion 12, Potato 7'),
    named('yard.mp4', 'video/mp4', '\0\0\0\x18ftypisom\0\0\0\0isomavc1'),
    named('slip.heic', 'image/heic', `\0\0\0\x18${heic}`),
  ]) {
    await add(app, file)
    await app.page.getByText("This file can't be opened as a photo").waitFor()
    await app.passTime(3000)
  }
  await add(app, named('list.pdf', 'application/pdf', 'Onion 12'), 'ivPdfView')
  await app.page.getByText('Please upload a (.PDF) file only').waitFor()
  expect(await front(app, 'cv_image_holder').count()).toBe(0)

  await add(app, named('slip.png', 'image/png', png))
  await expect.poll(() => storedFiles(app)).toEqual([jpeg])
  await add(app, named('BILL.PDF', 'application/pdf', redBill), 'ivPdfView')
  await expect.poll(() => storedFiles(app)).toEqual([jpeg, 'pdf %PD'])
})

/** Reads the colour in the middle of the document that lies in front. */
const colourOf = (app: App) =>
  frontPage(app)
    .locator('canvas')
    .evaluate((canvas: HTMLCanvasElement) => [...canvas.getContext('2d')!.getImageData(9, 9, 1, 1).data])

journey('a trader looks at what he has picked while it travels, and takes it back by going back', async ({ app }) => {
  await openPhotoStep(app)
  const letGo = await app.sandbox.rule({ service: 'STORE', method: 'PUT', hold: true })
  await add(app, named('slip.png', 'image/png', png))
  await front(app, 'viewImage').tap()
  await front(app, 'closeImage').waitFor()
  await frontPage(app).getByRole('img', { name: 'Photo 1' }).waitFor()
  await front(app, 'closeImage').tap()
  await letGo()
  await add(app, named('BILL.PDF', 'application/pdf', redBill), 'ivPdfView')
  await expect.poll(() => front(app, 'viewImage').count()).toBe(2)
  await front(app, 'viewImage').last().tap()
  await expect.poll(() => colourOf(app)).toEqual([255, 0, 0, 255])
  await front(app, 'closePdf').tap()
  await front(app, 'tv_image_count').waitFor()
  expect(await storedFiles(app)).toHaveLength(2)

  await app.back()
  await expect.poll(() => storedFiles(app)).toEqual([])

  await front(app, 'select_agent_1').tap()
  await add(app, named('slip.png', 'image/png', png))
  await front(app, 'tv_image_count').waitFor()
  await front(app, 'btnContinue').tap()
  for (const below of ['etAmount', 'tv_image_count', 'select_agent_1']) {
    await front(app, below).waitFor()
    expect(await storedFiles(app)).toEqual([jpeg])
    await app.back()
  }
  await expect.poll(() => storedFiles(app)).toEqual([])
})

/** An order with one file, which the test answers for. */
async function openFile(app: App, name: string, answer: { contentType: string; body: string | Buffer }) {
  const { origin } = app.sandbox
  const images = [{ image_id: '1', url: `${origin}/${name}` }]
  await app.sandbox.rule({ service: 'APP', path: '/order/details/*', reply: { data: { images } } })
  await app.context.route(`**/${name}`, (route) => (answer.body ? route.fulfill(answer) : route.abort()))
  await app.signIn('ca', { parties: 1, orders: 1 })
  await app.open()
  await app.tap('tab_orders')
  await app.page.getByTestId(/^order_/).tap()
  await front(app, 'viewImage').tap()
}

journey('a photo that does not come says why, and comes with the connection', async ({ app }) => {
  const answer = { contentType: 'image/png', body: '' as string | Buffer }
  await openFile(app, 'slip.png', answer)
  const photo = frontPage(app).getByRole('img', { name: 'Photo 1' })
  await app.page.getByText("This file can't be opened").waitFor()
  await app.context.setOffline(true)
  await front(app, 'closeImage').waitFor()
  await app.page.getByText('Try Again').tap()
  await app.page.getByText('Please check your internet connection').waitFor()
  answer.body = png
  await app.context.setOffline(false)
  await photo.waitFor()
})

journey('a damaged document says that it can not be opened', async ({ app }) => {
  const answer = { contentType: 'application/pdf', body: redBill.slice(0, 99) }
  await openFile(app, 'bill.PDF', answer)
  await app.page.getByText("This file can't be opened").waitFor()
  answer.body = redBill
  await app.page.getByText('Try Again').tap()
  await expect.poll(() => colourOf(app)).toEqual([255, 0, 0, 255])
})

journey('a new trader goes back while his picture travels, and finds it when he returns', async ({ app, sandbox }) => {
  await app.store({ languageSelected: true, languageCode: 'en' })
  await app.open()
  await app.tap('btnIntro')
  await front(app, 'etMobileNumber').fill('9876543211')
  await front(app, 'btnContinue').tap()
  await front(app, 'tvRoleFarmer').tap()
  await front(app, 'btnContinue').tap()
  const letGo = await sandbox.rule({ service: 'STORE', method: 'PUT', hold: true })
  await front(app, 'userPic').tap()
  await pickFile(app, named('me.png', 'image/png', png))
  await frontPage(app).getByRole('button', { name: 'Done' }).tap()
  await front(app, 'userPic').getByRole('progressbar').waitFor()
  await app.back()
  await front(app, 'tvRoleFarmer').waitFor()
  await letGo()
  await expect.poll(() => storedFiles(app)).toEqual([jpeg])
  await tapAgain(app, 'btnContinue')
  await front(app, 'userPic').waitFor()
  await front(app, 'btnContinue')
    .filter({ hasText: /^CONTINUE$/ })
    .tap()
  await front(app, 'tvEnterName').waitFor()
  const saved = await sandbox.requests({ path: '/account/user/form' })
  expect(saved.at(-1)).toMatchObject({ body: { profile_image: expect.stringMatching(/\.jpg$/) } })
})
