/*
 * Runs the account list and the form that adds to it against a sandbox back end which takes the
 * place of fetch. Two sandboxes last for the whole run, one that knows keys and one that ignores
 * them, and begin picks one, signs a fresh buyer in and notes a supplier. That has to come before
 * accountsOf and fillIn, which work for the trader in AppPreferences. The tests then set rules
 * that lose, hold or replace answers, and compare the list in the controller with one read afresh.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { finish } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { addBankDetails } from '../../backend/rest-client/bank-and-kyc'
import { AppPreferences } from '../../core/app-preferences'
import { rememberKeyed } from '../../core/once/keyed-services'
import { logOutUser } from '../../core/session'
import { switchLanguage } from '../../texts/localization'
import { AddAccountController, type FieldName } from './add-account-controller'
import { BankAccountsController } from './bank-accounts-controller'

const backEnds = { 'knows keys': createSandbox(), 'knows no keys': createSandbox({ ignoresKeys: true }) }
/**
 * begin changes this, so a rule always goes to the back end that fetch is using at that moment.
 */
let sandbox = backEnds['knows keys']

const adding = { service: 'APP', path: '/account/la/bank/list/add/*' }
const changing = { service: 'APP', method: 'PUT', path: '/account/bank/*' }

const ifscCode = 'SBIN0001274'
/**
 * Counts on from test to test, as the sandboxes are not emptied between them: 9700000000, then
 * 9700000001, so each begin gets a trader without accounts.
 */
let mobile = 9_700_000_000
let supplierId = ''

async function begin(backEnd: keyof typeof backEnds) {
  localStorage.clear()
  sandbox = backEnds[backEnd]
  vi.stubGlobal('fetch', sandbox.fetch)
  const buyer = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca', parties: 1 })
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyer.user_id, userRole: 'ca', languageCode: 'en' })
  if (backEnd === 'knows keys') rememberKeyed('APP')
  const { data } = await (
    await sandbox.fetch('/services/app/account/filter/la?page=1', {
      headers: { authorization: `Token ${buyer.token}` },
    })
  ).json()
  supplierId = data.results[0].user_id
}

beforeEach(async () => {
  await switchLanguage('en')
  await begin('knows keys')
  // Only these three are faked, and only after begin has made its calls. vi.waitFor moves the
  // faked clock on by itself while it polls.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  // Vitest runs the returned function after each test.
  return () => {
    // splice(0) hands out the forms and empties the array at once, so no form is left twice.
    for (const form of forms.splice(0)) form.leave()
    vi.useRealTimers()
  }
})

async function accountsOf(ownerId?: string, numbers: string[] = []) {
  // One after another, since the tests count on the order of the numbers and on the first account
  // becoming the primary one.
  for (const number of numbers)
    await addBankDetails(ownerId ?? AppPreferences.userId, {
      bankAccountHolderName: 'Ravi',
      bankAccountNumber: number,
      bankIfscCode: ifscCode,
      creatorRole: 'ca',
    })
  const controller = new BankAccountsController(ownerId)
  // Without this wait the list would still be undefined, and the tests read its rows straight
  // away.
  await controller.accounts.reload()
  return controller
}

/**
 * Gives rows such as '1111111 primary' and '2222222', so that one comparison covers order, number
 * and mark. Without a list it gives undefined.
 */
const numbersOf = ({ accounts }: BankAccountsController) =>
  accounts.value.value?.map(({ bankAccountNumber, isPrimary }) => `${bankAccountNumber}${isPrimary ? ' primary' : ''}`)

const forms: AddAccountController[] = []

function fillIn(ownerId?: string, texts: Partial<Record<FieldName, string>> = {}) {
  const form = new AddAccountController(ownerId)
  forms.push(form)
  // The given texts come last and win. The repeated number does not follow a changed account
  // number, so '123456' alone makes two mistakes, and its length has to be named before the
  // mismatch.
  const all = { holderName: 'Ravi Patil', accountNumber: '30114250123', repeatedNumber: '30114250123', ...texts }
  for (const [name, text] of Object.entries(all)) form.fields[name as FieldName].value = text
  form.ifscCode.value = ifscCode
  return form
}

// Where no field is named the form must be valid. ' Ram ' has five characters but three without
// its blanks, too few for the minimum of 4, so blanks at the ends must not count.
it.each<[string, Partial<Record<FieldName, string>>, FieldName | undefined, string?]>([
  ['everything', {}, undefined],
  ['a name of blanks', { holderName: '   ' }, 'holderName', "Please add Account Holder's Name"],
  ['a short name', { holderName: ' Ram ' }, 'holderName', 'Name must have min 4 and max 14 letters'],
  ['no number', { accountNumber: '' }, 'accountNumber', 'Please add Account Number'],
  ['a short number', { accountNumber: '123456' }, 'accountNumber', 'A/c No. must be min 7 and max 18 numbers'],
  ['another number', { repeatedNumber: '30114250124' }, 'repeatedNumber', 'Confirm Account Number does not match'],
  ['two mistakes', { holderName: '', repeatedNumber: '' }, 'holderName', "Please add Account Holder's Name"],
])('says what has to be mended first: %s', (_, texts, field, text = '') => {
  const form = fillIn(undefined, texts)
  expect(form.validate()).toBe(!field)
  expect(form.mistake.value?.field).toBe(field)
  expect(form.mistake.value?.text ?? '').toContain(text)
})

it('only the branch of the code that stands in the field counts', async () => {
  // Holds the check of the first code back, so that the second code gets its answer earlier.
  await sandbox.call('POST', 'rules', {
    service: 'APP',
    path: `/v2/account/ifsc/validate/${ifscCode}`,
    hold: true,
    times: 1,
  })
  const form = fillIn()
  // Kept here because form.branch moves on to another object as soon as the code changes.
  const late = form.branch.value
  form.ifscCode.value = 'ANDB0000612'
  await vi.waitFor(() => expect(form.branch.value?.failure.value?.message).toContain('another bank'))
  await sandbox.call('DELETE', 'rules')
  await vi.waitFor(() => expect(late?.state.value).toBe('ready'))
  // The late answer is a good one, but for a code that no longer stands in the field. Were it
  // counted, the form would pass with a code of another bank.
  expect(form.isIfscChecked.value).toBe(false)

  form.ifscCode.value = 'HDFC0000139'
  await vi.waitFor(() => expect(form.isIfscChecked.value).toBe(true))
  form.ifscCode.value = 'HDFC0000138'
  // Nothing is awaited in between: the approval of the former code has to fall in the same step in
  // which the text changes.
  expect(form.isIfscChecked.value).toBe(false)
})

// The rules with times: 1 spoil one request and let the next through. The last one has no limit
// and holds until the rules are deleted.
it.each([
  { name: 'nothing goes wrong', rules: [] },
  { name: 'the answer is lost', rules: [{ ...adding, lost: true, times: 1 }] },
  { name: 'the request is lost', rules: [{ ...adding, lost: true, status: 500, times: 1 }] },
  { name: 'the reply says nothing of the account', rules: [{ ...adding, reply: { data: null } }] },
])('adds one account: $name', async ({ rules }) => {
  for (const backEnd of Object.keys(backEnds) as (keyof typeof backEnds)[]) {
    await begin(backEnd)
    const list = await accountsOf(supplierId, ['1234567'])
    for (const rule of rules) await sandbox.call('POST', 'rules', rule)
    const form = fillIn(supplierId)
    let outcome = await finish(form.add())
    // The same form tries again, as a trader would. If the first try did create the account, the
    // second has to find it and not add another, which the two-row comparison below would show.
    if (outcome?.status !== 'done') outcome = await finish(form.add())
    await sandbox.call('DELETE', 'rules')
    if (outcome?.status !== 'done') throw new Error(outcome?.status)
    expect(outcome.value).toMatchObject({ bankAccountHolderName: 'Ravi Patil', bankAccountNumber: '30114250123' })
    list.take(outcome.value)
    // An account with an id is in the list at once, but take reloads the whole list when it gets
    // none, and that needs time.
    await vi.waitFor(() => expect(numbersOf(list)).toEqual(['1234567 primary', '30114250123']))
    expect(numbersOf(await accountsOf(supplierId))).toEqual(numbersOf(list))
  }
})

const isThereAlready = { status: 'refused', message: 'This account has been added already' }

// The account there is held by 'Ravi' and the form says 'Ravi Patil' with the same number. The
// number decides, and the name on record stays as it was.
it('whoever adds an account that he has, with its name mended, reads that it is there already', async () => {
  for (const backEnd of Object.keys(backEnds) as (keyof typeof backEnds)[]) {
    await begin(backEnd)
    const own = await accountsOf(undefined, ['30114250123'])
    const form = fillIn()
    expect(await finish(form.add())).toMatchObject(isThereAlready)
    expect(form.refusedBecause.value).toBe(isThereAlready.message)
    form.fields.accountNumber.value = '30114250124'
    // The refusal belongs to the number that was sent, so it goes as soon as another one is typed.
    expect(form.refusedBecause.value).toBeUndefined()
    await own.accounts.reload()
    expect(own.accounts.value.value).toEqual([expect.objectContaining({ bankAccountHolderName: 'Ravi' })])
  }
})

// Both accounts start with the name 'Ravi'. take finds the id in the list and replaces that row
// where it stands, so there are still two rows in the old order.
it('an account that comes back from the form and is in the list already stands there once, as it is now', async () => {
  const own = await accountsOf(undefined, ['1111111', '2222222'])
  own.take({ ...own.accounts.value.value![0]!, bankAccountHolderName: 'Ravi Patil' })
  expect(own.accounts.value.value!.map((account) => account.bankAccountHolderName)).toEqual(['Ravi Patil', 'Ravi'])
})

it('an account that was in doubt, seen and deleted can be added again', async () => {
  const own = await accountsOf()
  const form = fillIn()
  await vi.waitFor(() => expect(form.isIfscChecked.value).toBe(true))
  // Without a limit on times, each further try within add loses its answer too, and the outcome
  // stays open.
  await sandbox.call('POST', 'rules', { ...adding, lost: true })
  expect(await finish(form.add())).toMatchObject({ status: 'unanswered' })
  expect(form.notice.value).toBe('unsure')
  form.leave()
  await sandbox.call('DELETE', 'rules')

  // With no account to take, the list is reloaded only because one is in doubt; otherwise take
  // would return without doing anything.
  own.take(undefined)
  await vi.waitFor(() => expect(numbersOf(own)).toEqual(['30114250123 primary']))
  // No view is drawn here, so the test itself reports the rows as seen. This has to happen before
  // the deletion, while the account still stands in the list.
  for (const [, learn] of own.accounts.rowsToRead.value) learn()
  await own.delete(own.accounts.value.value![0]!)
  expect(await finish(fillIn().add())).toMatchObject({ status: 'done' })
  expect(numbersOf(await accountsOf())).toEqual(['30114250123 primary'])
})

it('a logout leaves no number of an account on the phone, and one that was in doubt is added once', async () => {
  const { apiToken, userId, userRole } = AppPreferences
  await sandbox.call('POST', 'rules', { ...adding, lost: true })
  const form = fillIn()
  expect(await finish(form.add())).toMatchObject({ status: 'unanswered' })
  form.leave()
  await sandbox.call('DELETE', 'rules')
  // Shows that the number was stored before the logout, without which the check after it would
  // prove nothing.
  expect(localStorage.openWishes).toContain('30114250123')
  const logOutAndIn = () => {
    logOutUser()
    Object.assign(AppPreferences, { apiToken, userId, userRole })
  }
  logOutAndIn()
  // toEqual allows no further key: what is left for this trader is the bare fact that there was a
  // doubt.
  expect(JSON.parse(localStorage.openWishes)[userId]).toEqual({ hadAccountInDoubt: true })

  // The new form knows nothing of the earlier try, yet it ends with the account that exists, and
  // the list read afresh holds it once.
  expect(await finish(fillIn().add())).toMatchObject({ status: 'done', value: { bankAccountNumber: '30114250123' } })
  expect(numbersOf(await accountsOf())).toEqual(['30114250123 primary'])

  // From then on nothing is taken for another account in doubt, nor after a logout that has left none.
  expect(await finish(fillIn().add())).toMatchObject(isThereAlready)
  logOutAndIn()
  expect(await finish(fillIn().add())).toMatchObject(isThereAlready)
})

// makePrimary goes by the status of the outcome and not by the reply's data: it marks the third
// account itself, moves it to the front and leaves the other two in their order.
it('the primary account stands first, whatever the reply says of it', async () => {
  const own = await accountsOf(undefined, ['1111111', '2222222', '3333333'])
  await sandbox.call('POST', 'rules', { ...changing, reply: { data: null }, times: 1 })
  const outcome = await own.makePrimary(own.accounts.value.value![2]!)
  expect(outcome?.status).toBe('done')
  expect(numbersOf(own)).toEqual(['3333333 primary', '1111111', '2222222'])
  expect(numbersOf(await accountsOf())).toEqual(numbersOf(own))
})

// After an unclear outcome the controller reads the list again. The first account is missing
// there, so its deletion counts as done; the second still stands there, so the failure is passed
// on.
it('an account whose deletion had no answer is gone, one that was not deleted stays', async () => {
  const own = await accountsOf(undefined, ['1111111', '2222222'])
  const [first, second] = own.accounts.value.value!
  await sandbox.call('POST', 'rules', { ...changing, lost: true, times: 1 })
  expect(await finish(own.delete(first!))).toMatchObject({ status: 'done' })
  expect(numbersOf(own)).toEqual(['2222222'])
  await sandbox.call('POST', 'rules', { ...changing, status: 500, times: 1 })
  expect(await finish(own.delete(second!))).toMatchObject({ status: 'failed' })
  expect(numbersOf(own)).toEqual(['2222222'])
})

it('a deleted account does not come back with a list that was on its way', async () => {
  const own = await accountsOf(undefined, ['1111111', '2222222'])
  // Only one listing is held, so the reload that the deletion sets off can get through.
  const listing = { service: 'APP', path: '/account/la/bank/list/*', hold: true, times: 1 }
  await sandbox.call('POST', 'rules', listing)
  const late = own.accounts.reload()
  await finish(own.delete(own.accounts.value.value![0]!))
  await sandbox.call('DELETE', 'rules')
  await late
  // The deletion starts a second reload that nobody awaits, so the end of the first one is not yet
  // the end of loading.
  await vi.waitFor(() => expect(own.accounts.isLoading.value).toBe(false))
  expect(numbersOf(own)).toEqual(['2222222'])
})

it('nobody changes the accounts of another trader', async () => {
  const supplier = await accountsOf(supplierId, ['1111111', '2222222'])
  const [first, second] = supplier.accounts.value.value!
  // The buyer is signed in but the list is the supplier's. Reading it again shows nothing changed,
  // so both calls keep their failure.
  expect(await supplier.delete(first!)).toMatchObject({ status: 'failed' })
  expect(await supplier.makePrimary(second!)).toMatchObject({ status: 'failed' })
  expect(numbersOf(await accountsOf(supplierId))).toEqual(['1111111 primary', '2222222'])
})
