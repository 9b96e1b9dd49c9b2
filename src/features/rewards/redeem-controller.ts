import { computed, type ReadonlySignal, signal } from '@preact/signals'
import type { BankDetails } from '../../backend/records/bank-details'
import {
  createRedemptionCreation,
  getRedemptionsInDoubt,
  type Redemption,
  type RedemptionWish,
} from '../../backend/rewards/redemption-creation'
import type { CreationNotice } from '../../core/once/creation'
import { CreationForm } from '../../core/once/creation-form'
import { Submit } from '../../core/once/submit'
import type { Outcome } from '../../core/outcome'

/** Pays a reward out to the account that the trader has chosen: once, whatever the connection does. */
export class RedeemController extends CreationForm<RedemptionWish, Redemption> {
  protected readonly creation = createRedemptionCreation()
  protected readonly wish: ReadonlySignal<RedemptionWish>

  constructor(amount: number, { id, bankAccountNumber, bankIfscCode }: BankDetails) {
    super()
    this.wish = signal({ amount, bankId: id, accountNumber: bankAccountNumber, ifscCode: bankIfscCode })
  }

  /** Earlier payouts of which he learns only now that they were made, and which aren't what he asks for. */
  readonly earlierAmounts = signal<readonly number[]>([])

  /** How his last tap ended where nobody could tell whether an earlier payout was made: nothing has gone out then. */
  private readonly hindrance = signal<CreationNotice | undefined>(undefined)
  override readonly notice = computed(() => this.hindrance.value ?? this.creation.getNotice(this.wish.value))

  readonly prepare = () => this.creation.prepare(this.wish.peek())

  readonly redeem = new Submit(async (): Promise<Outcome<unknown>> => {
    const wish = this.wish.peek()
    this.hindrance.value = undefined
    for (const doubt of getRedemptionsInDoubt(wish)) {
      const earlier = await this.creation.settle([doubt])
      if (!earlier) continue
      earlier.tell()
      // The same reward may have gone to another account already. Until that is known, it goes to no second one.
      const isSame = doubt.amount === wish.amount
      if (earlier.outcome.status !== 'done') this.hindrance.value = isSame ? 'unsure' : 'failed'
      if (earlier.outcome.status !== 'done' || isSame) return earlier.outcome
      this.earlierAmounts.value = [...this.earlierAmounts.peek(), doubt.amount]
    }
    return this.creation.run(wish)
  }).run
}
