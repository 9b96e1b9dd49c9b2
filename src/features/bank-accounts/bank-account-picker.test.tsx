/*
 * Runs the whole app in an element of its own and picks bank accounts by tapping, as a trader
 * would. Only the calls to the back end are mocked, so page stack, controller, list and button are
 * tested together. The page stack outlives a test and is therefore emptied before each one.
 */
import { render } from 'preact'
import { beforeEach, expect, it, vi } from 'vitest'
import { App } from '../../app'
import { type BankDetails, readBankDetails } from '../../backend/records/bank-details'
import { getBankDetails } from '../../backend/rest-client/bank-and-kyc'
import { AppPreferences } from '../../core/app-preferences'
import { done } from '../../core/outcome'
import type { BankAccountPickerProps } from '../../navigation/bank-intents'
import { pageStack } from '../../navigation/page-stack'
import { BankAccountPicker } from './bank-account-picker'

vi.mock('../../backend/rest-client/bank-and-kyc')

const accounts = ['1', '2', '3'].map((id) => readBankDetails({ id, bank_account_holder_name: `Holder ${id}` }))
/**
 * `map` gives an array of unknown length, and the cast tells the type checker that there are
 * three.
 */
const [first, second, third] = accounts as [BankDetails, BankDetails, BankDetails]

let host: HTMLElement
const find = (id: string) => host.querySelector<HTMLButtonElement>(`[data-testid=${id}]`)
const tap = (id: string) => {
  // A button that isn't there is passed over silently, so a wrong id shows only in the expectation
  // that follows. The pause leaves time for drawing and for what the tap has started.
  find(id)?.click()
  return new Promise((later) => setTimeout(later, 120))
}
const selected = () => host.querySelector('[aria-pressed=true]')?.getAttribute('data-testid')

async function open(props: Partial<BankAccountPickerProps>) {
  const page = pageStack.open<BankDetails>(<BankAccountPicker screen="make payment" {...props} />)
  // Waits for the card of account 1, so every list that a test mocks has to contain it.
  await vi.waitFor(() => expect(find('itemBankDetails1')).not.toBeNull())
  return page
}

beforeEach(() => {
  AppPreferences.analyticsDisabled = true
  vi.mocked(getBankDetails).mockResolvedValue(done(accounts))
  pageStack.remove(pageStack.pages.peek())
  host = document.createElement('div')
  render(<App />, host)
  // Vitest runs the returned function after the test, which takes the app down again.
  return () => render(null, host)
})

it('gives the account that was tapped, once it is confirmed', async () => {
  const picker = await open({})
  expect(find('btnContinue')?.disabled).toBe(true)
  await tap('itemBankDetails2')
  expect(selected()).toBe('itemBankDetails2')
  await tap('btnContinue')
  expect(await picker.closed).toEqual(second)
})

it('stays open below a payment, and marks the account that was changed there', async () => {
  // Answers with another account than it was given, as a payment does in which the account was
  // changed.
  const onBankSelected = vi.fn(async () => third)
  const picker = await open({ preSelectedItem: first, onBankSelected })
  expect(selected()).toBe('itemBankDetails1')
  await tap('btnContinue')
  expect(onBankSelected).toHaveBeenCalledExactlyOnceWith(first)
  await vi.waitFor(() => expect(selected()).toBe('itemBankDetails3'))
  expect(picker.isOpen).toBe(true)
})

it('nobody pays into an account that the back end can’t be told', async () => {
  // These have a number but no id, so both cards are found under the bare `itemBankDetails`.
  // `first` is in the list because `open` waits for it.
  const unnamed = ['1', '2'].map((number) => readBankDetails({ bank_account_number: number }))
  vi.mocked(getBankDetails).mockResolvedValue(done([first, ...unnamed]))
  await open({})
  await tap('itemBankDetails')
  expect(find('btnContinue')?.disabled).toBe(true)
  await tap('itemBankDetails1')
  expect(find('btnContinue')?.disabled).toBe(false)
})

it('nobody pays into an account that was deleted since it was picked', async () => {
  // The list holds only 1, 2 and 3, so the choice of 4 can't stand once the accounts are there.
  await open({ preSelectedItem: readBankDetails({ id: '4' }) })
  await vi.waitFor(() => expect(find('btnContinue')?.disabled).toBe(true))
})
