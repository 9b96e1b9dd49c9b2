import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import { waitsFor } from './support/steps'

async function openKyc(app: App) {
  await app.open()
  await app.tap('my_profile')
  await front(app, 'optionKyc').tap()
}

const forms = {
  aadhaar: {
    card: 'optionFillAadhaarDetails',
    texts: { etAadhaarNumber: '2345 6789 0123' },
    photos: ['btnUploadAadhaarFrontPhoto', 'btnUploadAadhaarFrontPhoto'],
    save: 'btnSubmitAadharDetails',
  },
  pan: {
    card: 'optionFillPanDetails',
    texts: { etPanCardDetails: 'ABCDE1234F' },
    photos: ['uploadPanCardPhoto'],
    save: 'btnSubmitPanDetails',
  },
  business: {
    card: 'optionFillBusinessDetails',
    texts: {
      etBusinessName: 'Gupta Fruit',
      etAlternatePhoneNumber: '9876543210',
      etBusinessAddress: 'Shop 14, Market Yard',
      etCity: 'Azadpur',
      etPinCode: '110033',
    },
    photos: ['uploadBusinessProfImage'],
    save: 'btnSubmitBusinessDetails',
  },
}

async function addPhoto(app: App, place: string) {
  await app.passTime(1500)
  await front(app, place).first().tap()
  await pickFile(app)
  await front(app, 'original').waitFor()
  await frontPage(app).getByRole('button', { name: 'Done' }).tap()
}

/** Opens a form from the list of documents and fills it in. */
async function fillIn(app: App, { card, texts, photos, save }: (typeof forms)[keyof typeof forms]) {
  await app.passTime(1500)
  await front(app, card).tap()
  await front(app, save).waitFor()
  for (const [field, text] of Object.entries(texts)) await front(app, field).fill(text)
  for (const place of photos) await addPhoto(app, place)
}

journey(
  'a trader sends in his papers, which nobody else gets to read, and hears of their review',
  async ({ app, sandbox }) => {
    const { mobile } = await app.signIn('ca')
    await openKyc(app)
    await front(app, 'btnStartKyc').tap()
    for (const form of Object.values(forms)) {
      await fillIn(app, form)
      await front(app, form.save).tap()
    }
    await front(app, 'btnCheckStatus').tap()
    await frontPage(app).getByText('Details are in review by Zorvi').waitFor()
    expect(await frontPage(app).getByText('Please fill in the details below').count()).toBe(0)

    await sandbox.call('PATCH', `traders/${mobile}`, { kyc: { last_submitted_on: '2026-01-01T10:00:00Z' } })
    await app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    await frontPage(app).getByText('KYC Successful').waitFor()
    await expect.poll(() => app.page.evaluate(() => localStorage.getItem('kycStatus'))).toBe('true')
    await app.back()
    await front(app, 'optionKyc').getByText('KYC Successful').waitFor()

    const stored = await sandbox.call<{ key: string }[]>('GET', 'objects')
    expect(stored).toHaveLength(4)
    await app.leaveForAnotherApp()
    const readReports = async () => JSON.stringify(await sandbox.call('GET', 'crashes'))
    await expect.poll(readReports).toContain('app_kyc_details_business_submit')
    const reports = await readReports()
    const secrets = [
      ...stored.map(({ key }) => key),
      ...Object.values(forms).flatMap(({ texts }) => Object.values(texts)),
    ]
    for (const secret of secrets.filter((text) => text !== 'Azadpur')) expect(reports).not.toContain(secret)
  },
)

journey(
  'what could not be saved stays in the form, and what was saved is not asked for again',
  async ({ app, sandbox }) => {
    await app.signIn('la')
    await openKyc(app)
    await front(app, 'btnStartKyc').tap()
    const endFailure = await sandbox.rule({ service: 'STORE', method: 'PUT', status: 500 })
    await fillIn(app, forms.pan)
    const save = front(app, 'btnSubmitPanDetails')
    await waitsFor(app, front(app, 'retry_upload'))
    expect(await save.isDisabled()).toBe(true)
    await endFailure()
    await front(app, 'retry_upload').tap()
    await expect.poll(() => save.isEnabled()).toBe(true)

    await app.context.setOffline(true)
    await save.tap()
    await app.page.getByText('Please check your internet connection').waitFor()
    await app.context.setOffline(false)
    expect(await front(app, 'etPanCardDetails').inputValue()).toBe('ABCDE1234F')

    const endSilence = await sandbox.rule({ service: 'APP', path: '/account/kyc/details', status: 500 })
    await app.passTime(3000)
    await save.tap()
    const again = frontPage(app).getByRole('button', { name: 'Try Again' })
    await again.waitFor()
    await endSilence()
    await again.tap()
    await front(app, 'optionFillPanDetails').filter({ hasText: 'Uploaded' }).waitFor()
  },
)

journey(
  'whom the camera has cost his page finds what he had filled in, but for the number of his card',
  async ({ app }) => {
    await app.signIn('ca')
    await openKyc(app)
    await front(app, 'btnStartKyc').tap()
    await fillIn(app, { ...forms.aadhaar, photos: forms.aadhaar.photos.slice(1) })
    await expect.poll(() => front(app, 'btnRemoveFrontPhoto').isEnabled()).toBe(true)
    await app.leaveForAnotherApp()
    await app.comeBackToNothing()
    const kept = await app.page.evaluate(() => JSON.stringify(localStorage))
    expect(kept).not.toContain('23456789')
    await app.tap('my_profile')
    await front(app, 'optionKyc').tap()
    await front(app, 'btnStartKyc').tap()
    await fillIn(app, { ...forms.aadhaar, photos: forms.aadhaar.photos.slice(1) })
    await front(app, forms.aadhaar.save).tap()
    await front(app, forms.aadhaar.card).getByText('Uploaded').waitFor()
  },
)
