import { computed, signal } from '@preact/signals'
import { isAccountInDoubt, tellSeenAccounts } from '../../backend/bank-accounts/account-creation'
import type { BankDetails } from '../../backend/records/bank-details'
import { deleteBank, getBankDetails, setPrimary } from '../../backend/rest-client/bank-and-kyc'
import { AppPreferences } from '../../core/app-preferences'
import { Loadable } from '../../core/loading/loadable'
import { whenSeen } from '../../core/loading/when-seen'
import { Submit } from '../../core/once/submit'
import { done, mapOutcome, type Outcome } from '../../core/outcome'
import { sendGlobalEvent } from '../../platform/analytics'

type Accounts = readonly BankDetails[]

const isListed = (accounts: Accounts, { id }: BankDetails) => accounts.some((account) => account.id === id)

/** The primary account stands first, the others as they stood. */
const inOrder = (accounts: Accounts): Accounts => {
  const primary = accounts.find(({ isPrimary }) => isPrimary)
  return primary ? [primary, ...accounts.filter((account) => account !== primary)] : accounts
}

const withPrimary = (accounts: Accounts, id: string) =>
  inOrder(accounts.map((account) => ({ ...account, isPrimary: account.id === id })))

/** The bank accounts of one trader: without an id those of whoever is signed in. */
export class BankAccountsController {
  readonly accounts = new Loadable(() => this.load())
  private readonly marked

  /** The one that is picked. Once the list is there, nothing is picked that doesn't stand in it. */
  readonly chosen = computed(() => {
    const listed = this.accounts.value.value
    const marked = this.marked.value
    const account = listed ? listed.find(({ id }) => id === marked?.id) : marked
    // Without its id the money would go to another one.
    return account?.id ? account : undefined
  })

  constructor(
    readonly ownerId = AppPreferences.userId,
    chosenBefore?: BankDetails,
  ) {
    this.marked = signal(chosenBefore)
    whenSeen(this.accounts, (accounts = [], whenRead) => tellSeenAccounts(this.ownerId, accounts, whenRead))
  }

  private async load(): Promise<Outcome<Accounts>> {
    const outcome = mapOutcome(await getBankDetails(this.ownerId), inOrder)
    if (outcome.status !== 'done') return outcome
    if (!this.accounts.value.peek())
      sendGlobalEvent('app_payments_bank_details_screen', 'PAGE_LOAD', { count: String(outcome.value.length) })
    return outcome
  }

  private change(change: (accounts: Accounts) => Accounts) {
    this.accounts.value.value = change(this.accounts.value.peek() ?? [])
    // A list that is on its way may not know of it yet.
    if (this.accounts.isLoading.peek()) void this.accounts.reload()
  }

  /** Takes what the form came back with. An account in doubt, or one without an id, is asked for with the whole list. */
  readonly take = (added: BankDetails | undefined) => {
    if (!added && !isAccountInDoubt()) return
    if (!added?.id || !this.accounts.value.peek()) return void this.accounts.reload()
    this.change((accounts) => {
      const all = isListed(accounts, added)
        ? accounts.map((account) => (account.id === added.id ? added : account))
        : [...accounts, added]
      return added.isPrimary ? withPrimary(all, added.id) : all
    })
  }

  /** One that was added on a page above comes into the list by that. */
  readonly choose = (account: BankDetails) => {
    const listed = this.accounts.value.peek()
    if (listed && !isListed(listed, account)) this.take(account)
    this.marked.value = account
  }

  /** What didn't work may have been done all the same, here or on another phone: the list knows. */
  private async settle(outcome: Outcome<unknown>, isDone: (accounts: Accounts) => boolean): Promise<Outcome<unknown>> {
    if (['done', 'offline', 'ended'].includes(outcome.status)) return outcome
    const look = await getBankDetails(this.ownerId)
    if (look.status !== 'done') return outcome
    this.accounts.value.value = inOrder(look.value)
    return isDone(look.value) ? done(undefined) : outcome
  }

  readonly makePrimary = new Submit(async ({ id }: BankDetails): Promise<Outcome<unknown>> => {
    const isPrimary = (accounts: Accounts) => accounts.some((account) => account.id === id && account.isPrimary)
    const outcome = await this.settle(await setPrimary(id), isPrimary)
    if (outcome.status === 'done') this.change((accounts) => withPrimary(accounts, id))
    return outcome
  }).run

  readonly delete = new Submit(async ({ id }: BankDetails): Promise<Outcome<unknown>> => {
    const without = (accounts: Accounts) => accounts.filter((account) => account.id !== id)
    const isGone = (accounts: Accounts) => accounts.length === without(accounts).length
    const outcome = await this.settle(await deleteBank(id), isGone)
    if (outcome.status === 'done') this.change(without)
    return outcome
  }).run
}
