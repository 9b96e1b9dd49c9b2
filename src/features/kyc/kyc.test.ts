/*
 * Tests the rules of the KYC forms against a sandbox back end that stands in for `fetch`, while
 * camera and object store are mocked. A typical test patches the trader's KYC record, reads it
 * back through the real client, builds a form controller on it, fills it in and saves. Sandbox
 * rules make chosen calls fail or lose their answer. The tests share one trader's mobile number
 * and one sandbox, so the setup before each test has to clear what the former one left behind.
 */
import { h, render } from 'preact'
import { beforeEach, expect, it, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { isDataUploadComplete, type KycDocument, readUserKycModel } from '../../backend/kyc/user-kyc-model'
import { getKyc } from '../../backend/rest-client/bank-and-kyc'
import { AppPreferences } from '../../core/app-preferences'
import { findCopies, keepForms } from '../../core/forms/kept-forms'
import type { JsonMap } from '../../core/json-readers'
import { forgetFormerTrader } from '../../core/session'
import { storeFile } from '../../platform/camera'
import { removeUploadedFile } from '../../platform/object-store'
import { switchLanguage } from '../../texts/localization'
import { KycForm } from './kyc-form'
import { KycFormController } from './kyc-form-controller'

vi.mock('../../platform/camera')
vi.mock('../../platform/object-store')

const sandbox = createSandbox()
const mobile = '9700000000'

/**
 * A record that passes the completeness check as it stands. Tests spread it and override single
 * entries, so a changed result can be traced to that one entry.
 */
const complete = {
  aadhar_id: '234567890123',
  aadhar_front_image: '/front.jpg',
  aadhar_back_image: '/back.jpg',
  pan_id: 'ABCDE1234F',
  pan_image: '/pan.jpg',
  company_name: 'Gupta Fruit',
  phone: '9876543210',
  address: 'Shop 14, Market Yard',
  city: 'Azadpur',
  pin_code: '110033',
  address_proof_image: '/proof.jpg',
  data_upload_completed: true,
}

// Rules go first, since one left over, such as a lasting status 500, would also hit the calls of
// the next test. The new trader's token and id then go into the preferences. The mocked store
// names a photo after its file, so `pan_image.jpg` gets the address `/pan_image.jpg`, which later
// tests expect.
beforeEach(async () => {
  forgetFormerTrader()
  await switchLanguage('en')
  vi.stubGlobal('fetch', sandbox.fetch)
  await sandbox.call('DELETE', 'rules')
  const trader = await sandbox.call('POST', 'traders', { mobile, role: 'ca' })
  Object.assign(AppPreferences, { apiToken: trader.token, userId: trader.user_id, userRole: 'ca' })
  vi.mocked(removeUploadedFile).mockClear()
  vi.mocked(storeFile).mockImplementation(async ({ name }) => `/${name}`)
})

/**
 * Throws on anything but a finished read, so that a test stops with the status instead of going on
 * without a model.
 */
async function readKyc() {
  const outcome = await getKyc()
  if (outcome.status !== 'done') throw new Error(outcome.status)
  return outcome.value
}

/**
 * The record is patched before it is read, because the controller works on the model it is given
 * here. A patch made after this call is unknown to the form.
 */
async function openForm(document: KycDocument, state?: JsonMap) {
  if (state) await sandbox.call('PATCH', `traders/${mobile}`, { kyc: state })
  return new KycFormController(await readKyc(), document)
}

/** Types the texts in the order of the form, and takes a new photo wherever one is wanted. */
async function fillIn(form: KycFormController, ...texts: string[]) {
  // Texts go to fields by position, and fewer texts leave the remaining fields alone. Called
  // without texts, it adds photos only.
  texts.forEach((text, index) => {
    form.fields[index]!.text.value = text
  })
  for (const { key, list } of form.photos) await list.add(new File(['x'], `${key}.jpg`))
}

it.each([
  ['everything there', {}, true],
  ['an empty text', { city: '' }, false],
  ['a rejected GST number, which nobody needs', { wrong_gst_number: true }, true],
  ['no photo of the back', { aadhar_back_image: null }, false],
  ['an empty address for a photo', { pan_image: '' }, false],
  ['a rejected photo', { wrong_pan_image: true }, false],
  ['a back end that wants more', { data_upload_completed: false }, false],
])('with %s a KYC is complete: %o %s', (_, change, isComplete) => {
  // The change is spread last and so wins over the complete record: `{ city: '' }` leaves eleven
  // good entries and one empty text, which is enough for false.
  expect(isDataUploadComplete(readUserKycModel({ ...complete, ...change }))).toBe(isComplete)
})

/**
 * In the order of the form's fields. The cases below swap one entry with `with`, which returns a
 * copy, so this shared list stays intact: index 1 is the phone, 2 the address, 4 the pin code.
 */
const business = ['Gupta Fruit', '9876543210', 'Shop 14, Market Yard', 'Azadpur', '110033']

// A row without a mistake must pass. Spaces in an Aadhaar number and small letters in a PAN are
// accepted, hyphens are not.
it.each<[KycDocument, string[], mistake?: string]>([
  ['aadhaar', ['2345 6789 0123']],
  ['aadhaar', ['23456789012'], 'Please check your Aadhar Card number again'],
  ['aadhaar', ['2345-6789-0123'], 'Please check your Aadhar Card number again'],
  ['pan', ['abcde1234f']],
  ['pan', ['ABCDEFGHIJ'], 'Please check your PAN Card number again'],
  ['business', business],
  ['business', business.with(1, '987654321'), 'Please check your alternate number again'],
  ['business', business.with(2, 'Shop 14 🧅'), 'Please check your work address again'],
  ['business', business.with(4, '11003'), 'Please check your pincode again'],
])('the form of %s takes %j or says what to mend: %s', async (document, texts, mistake) => {
  // Being able to save and being valid are separate: with `11003` as pin code `canSave` is true,
  // yet `validate` returns false and leaves exactly one message.
  const form = await openForm(document)
  expect(form.canSave.value).toBe(false)
  await fillIn(form, ...texts)
  expect(form.canSave.value).toBe(true)
  expect(form.validate()).toBe(!mistake)
  expect(Object.values(form.mistakes.value)).toEqual(mistake ? [mistake] : [])
})

it('only what was rejected is open, and has to be another one', async () => {
  const form = await openForm('business', {
    ...complete,
    kyc_status: 'failed',
    wrong_phone: true,
    error_phone: 'Nobody answers there',
    wrong_city: true,
    wrong_address_proof_image: true,
  })
  // The three rejected entries are two texts and a photo, so only phone and city are open among
  // the fields. Phone shows the back end's own reason; city came without one and gets the general
  // message.
  expect(form.fields.filter(({ isLocked }) => !isLocked).map(({ key }) => key)).toEqual(['phone', 'city'])
  expect(form.mistakes.value).toEqual({ phone: 'Nobody answers there', city: 'Please check your city again' })
  expect(form.getPhotoNotice()).toContain('Address proof')
  expect(form.canSave.value).toBe(false)

  // Only a photo is added here. Clearing the message doesn't make the rejected number good: it is
  // still 9876543210, so `validate` complains again. With the last digit changed to 1 and another
  // city, it passes.
  await fillIn(form)
  form.clearMistake('phone')
  expect(form.validate()).toBe(false)
  expect(form.mistakes.value.phone).toBe('Please check your alternate number again')
  await fillIn(form, complete.company_name, '9876543211', complete.address, 'Delhi')
  expect(form.validate()).toBe(true)
  expect(await form.save()).toMatchObject({ status: 'done' })
  expect(await readKyc()).toMatchObject({ kycStatus: 'pending', entries: { city: { value: 'Delhi' } } })
})

it.each([
  ['front', { wrong_aadhar_front_image: true }, 'Please upload frontside photo of Aadhaar'],
  ['back', { aadhar_back_image: null }, 'Please upload backside photo of Aadhaar'],
  ['both', { wrong_aadhar_front_image: true, wrong_aadhar_back_image: true }, 'frontside and backside'],
  ['neither', {}, undefined],
])('says which photos of a failed KYC are needed anew: %s', async (_, change, notice) => {
  // The status `failed` matters, as the notice is about photos of a failed KYC. The Aadhaar number
  // was not rejected, so its field stays locked whatever happened to the photos.
  const form = await openForm('aadhaar', { ...complete, ...change, kyc_status: 'failed' })
  if (notice) expect(form.getPhotoNotice()).toContain(notice)
  else expect(form.getPhotoNotice()).toBeUndefined()
  expect(form.fields[0]!.isLocked).toBe(true)
})

/**
 * Which call a sandbox rule applies to: the first sends a document in, the second reads the record
 * back.
 */
const saving = { service: 'APP', path: '/account/kyc/update' }
const reading = { service: 'APP', path: '/account/kyc/details' }

it('all that is sent in belongs to one KYC, also when nobody could say how it went', async () => {
  const kyc = await readKyc()
  const first = new KycFormController(kyc, 'aadhaar')
  await fillIn(first, complete.aadhar_id)
  // The update loses its answer once, and reading fails until the rules are deleted, so the form
  // can't find out whether its papers arrived. They may well be in the record, which is why
  // leaving must not remove the photos from the store.
  await sandbox.call('POST', 'rules', { ...saving, lost: true, times: 1 })
  await sandbox.call('POST', 'rules', { ...reading, status: 500 })
  expect((await first.save())?.status).not.toBe('done')
  first.leave()
  expect(removeUploadedFile).not.toHaveBeenCalled()

  // Built on the same model as the first form, read before anything was sent. The record must
  // nevertheless end up with the papers of both.
  const second = new KycFormController(kyc, 'pan')
  await fillIn(second, complete.pan_id)
  expect(await second.save()).toMatchObject({ status: 'done' })
  await sandbox.call('DELETE', 'rules')
  expect((await readKyc()).entries).toMatchObject({
    aadhar_back_image: { value: '/aadhar_back_image.jpg' },
    pan_id: { value: complete.pan_id },
  })
})

it('a document that was sent in empty can be filled in', async () => {
  const form = await openForm('pan', { pan_image: '', pan_id: '' })
  // Empty strings count as not yet given, so neither the text nor the photo is locked.
  expect([form.fields[0]!.isLocked, form.photos[0]!.isLocked]).toEqual([false, false])
  await fillIn(form, complete.pan_id)
  expect(await form.save()).toMatchObject({ status: 'done' })
})

it('a lost answer is no failure when the record has what was sent', async () => {
  const form = await openForm('pan')
  await fillIn(form, complete.pan_id)
  // Only the update is disturbed here. Reading still works, so the form can compare the record
  // with what it sent and report success.
  await sandbox.call('POST', 'rules', { ...saving, lost: true, times: 1 })
  expect(await form.save()).toMatchObject({ status: 'done' })
})

it('a form that was refused stays as it is, and what is left unsaved leaves the store', async () => {
  const form = await openForm('pan')
  await fillIn(form, complete.pan_id)
  // Patched after the form was opened, so the form sends its update without knowing of the other
  // KYC and is refused.
  await sandbox.call('PATCH', `traders/${mobile}`, { kyc: { kyc_id: 'that of another phone' } })
  expect(await form.save()).toMatchObject({ status: 'refused', message: 'You have another KYC already' })
  expect(form.canSave.value).toBe(true)
  // Removing the photo takes it out of the store too. `canSave` stays true, and the missing photo
  // is told by `getPhotoMistake` instead.
  form.photos[0]!.list.remove(form.photos[0]!.list.files.value[0]!)
  expect(form.canSave.value).toBe(true)
  expect(form.getPhotoMistake()).toBe('Please upload your PAN card')
  expect(removeUploadedFile).toHaveBeenCalledWith('/pan_image.jpg')
})

it('while another app is in front, just the photos that lie in the store are kept', async () => {
  vi.stubGlobal('navigator', { locks: { request: async () => {} } })
  const form = await openForm('aadhaar')
  const [front, back] = form.photos.map(({ list }) => list)
  // Not awaited yet, so the forms are kept while this photo is still on its way and the copy lists
  // none. It turns up in the copy after its arrival, without another `keepForms`.
  const arrival = back!.add(new File(['x'], 'back.jpg'))
  keepForms()
  const photos = () => findCopies()[0]?.photos
  expect(photos()).toEqual([])
  await arrival
  expect(photos()).toEqual(['/back.jpg'])
  await front!.add(new File(['x'], 'front.jpg'))
  // The front comes first although it arrived last: the copy follows the order of the form.
  expect(photos()).toEqual(['/front.jpg', '/back.jpg'])
  for (const list of [front!, back!]) list.remove(list.files.value[0]!)
  expect(photos()).toBeUndefined()
  form.leave()
})

it('what he had filled in replaces nothing that he has typed since', async () => {
  const form = await openForm('business')
  form.fields[0]!.text.value = 'Gupta Fruit'
  // The company name typed before stays `Gupta Fruit` rather than becoming `Gupta`; the city was
  // still empty and takes the restored value.
  form.restore({ company_name: 'Gupta', city: 'Azadpur' })
  expect(form.fields.map(({ text }) => text.value)).toEqual(['Gupta Fruit', '', '', 'Azadpur', ''])
})

it('whoever goes back before his photos have come leaves none in the store', async () => {
  let giveLock = () => {}
  const lock = new Promise<object>((resolve) => {
    giveLock = () => resolve({})
  })
  // Holds back the callback until `giveLock` is called. A request without a third argument returns
  // at once, since the optional call then doesn't evaluate `await lock`.
  const request = vi.fn(async (_name, _options, use?: (lock: object) => unknown) => use?.(await lock))
  vi.stubGlobal('navigator', { locks: { request } })
  const content = { document: 'pan', values: { pan_image: '/pan.jpg' }, photos: ['/pan.jpg'] }
  const copy = { kind: 'papers', traderId: AppPreferences.userId, role: 'ca', writtenAt: Date.now(), content }
  localStorage.setItem('keptForm 1', JSON.stringify(copy))
  const host = document.createElement('div')
  render(h(KycForm, { kyc: await readKyc(), document: 'pan' }), host)
  // The order is the point of the test: the form has asked for the lock of its kept copy, then it
  // is unmounted, and only then is the lock given. The photo that arrives with the copy has no
  // form left and must be removed.
  await vi.waitFor(() => expect(request).toHaveBeenCalledWith('keptForm 1', expect.anything(), expect.anything()))
  render(null, host)
  giveLock()
  await vi.waitFor(() => expect(removeUploadedFile).toHaveBeenCalledWith('/pan.jpg'))
})
