import { computed, type Signal, signal } from '@preact/signals'
import { type AccountWish, createAccountCreation } from '../../backend/bank-accounts/account-creation'
import type { BankDetails } from '../../backend/records/bank-details'
import { verifyIfscCode } from '../../backend/rest-client/bank-and-kyc'
import { AppPreferences } from '../../core/app-preferences'
import { getMapCheckedString } from '../../core/json-readers'
import { Loadable } from '../../core/loading/loadable'
import { CreationForm } from '../../core/once/creation-form'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { tidyName } from '../../core/text-checks'
import { fill } from '../../texts/fill'
import { getString, type TextKey } from '../../texts/localization'

export const ifscLength = 11
const ifscPattern = /^[a-z]{4}[a-z0-9]{7}$/i

interface Limits {
  min: number
  max: number
}

const isWithin = ({ length }: string, { min, max }: Limits) => length >= min && length <= max

const tellLimits = (key: TextKey, { min, max }: Limits) => fill(getString(key), min, max)

/** The branch's address. A code that is refused is wrong, also where the back end doesn't say so. */
async function findBranch(code: string): Promise<Outcome<string>> {
  const outcome = mapOutcome(await verifyIfscCode(code), (branch) => getMapCheckedString(branch, 'address'))
  return outcome.status === 'refused'
    ? { ...outcome, message: outcome.message || getString('enter_valid_ifsc_code') }
    : outcome
}

export type FieldName = 'holderName' | 'accountNumber' | 'repeatedNumber'

/** A new bank account while it is being filled in. */
export class AddAccountController extends CreationForm<AccountWish, BankDetails> {
  readonly nameLimits: Limits = { min: AppPreferences.minAccountNameLimit, max: AppPreferences.maxAccountNameLimit }
  readonly numberLimits: Limits = {
    min: AppPreferences.minAccountNumberLimit,
    max: AppPreferences.maxAccountNumberLimit,
  }
  readonly fields: Record<FieldName, Signal<string>> = {
    holderName: signal(''),
    accountNumber: signal(''),
    repeatedNumber: signal(''),
  }
  /** What he has to mend first. */
  readonly mistake = signal<{ field: FieldName; text: string } | undefined>(undefined)
  readonly ifscCode = signal('')
  /** Each code has a question of its own: an answer that comes late answers for nothing else. */
  readonly branch = signal<Loadable<string> | undefined>(undefined)
  readonly isIfscChecked = computed(() => this.branch.value?.state.value === 'ready')

  protected readonly creation = createAccountCreation(() => tidyName(this.fields.holderName.peek()))
  protected readonly wish = computed(() => ({
    ownerId: this.ownerId,
    accountNumber: this.fields.accountNumber.value,
    ifscCode: this.ifscCode.value,
  }))

  /** Once it may exist as it was sent, nothing of it can be changed any more. */
  readonly canChange = computed(() => this.creation.state.value === 'new')

  private readonly findBranchOf = (code: string) => {
    const branch = ifscPattern.test(code) ? new Loadable(() => findBranch(code)) : undefined
    this.branch.value = branch
    if (!branch) return
    void branch.reload()
    void this.creation.prepare(this.wish.peek())
  }

  constructor(private readonly ownerId = AppPreferences.userId) {
    super()
    this.ifscCode.subscribe(this.findBranchOf)
  }

  readonly clearMistake = (field: FieldName) => {
    if (this.mistake.peek()?.field === field) this.mistake.value = undefined
  }

  private findMistake(): [field: FieldName, text: string] | undefined {
    const { holderName, accountNumber, repeatedNumber } = this.fields
    const name = tidyName(holderName.peek())
    const number = accountNumber.peek()
    if (!name) return ['holderName', getString('add_holders_name')]
    if (!isWithin(name, this.nameLimits)) return ['holderName', tellLimits('add_valid_holders_name', this.nameLimits)]
    if (!number) return ['accountNumber', getString('add_account_number')]
    if (!isWithin(number, this.numberLimits))
      return ['accountNumber', tellLimits('add_valid_holders_number', this.numberLimits)]
    if (!repeatedNumber.peek()) return ['repeatedNumber', getString('add_account_number')]
    return repeatedNumber.peek() === number
      ? undefined
      : ['repeatedNumber', getString('account_num_not_match_confirm_account_num')]
  }

  /** False when something has to be mended, which is then said beside its field. */
  readonly validate = () => {
    const [field, text] = this.findMistake() ?? []
    this.mistake.value = field && text ? { field, text } : undefined
    return !field
  }

  private readonly refusal = signal<{ wish: AccountWish; message: string } | undefined>(undefined)

  /** Why the back end doesn't take what the form says now, in its own words. */
  readonly refusedBecause = computed(() =>
    this.refusal.value?.wish === this.wish.value ? this.refusal.value?.message : undefined,
  )

  readonly add = async () => {
    const wish = this.wish.peek()
    const outcome = await this.send()
    this.refusal.value = outcome?.status === 'refused' ? { wish, message: outcome.message } : undefined
    return outcome
  }
}
