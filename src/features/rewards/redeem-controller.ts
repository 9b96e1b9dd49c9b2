import { type ReadonlySignal, signal } from '@preact/signals'
import type { BankDetails } from '../../backend/records/bank-details'
import {
  createRedemptionCreation,
  getRedemptionsInDoubt,
  type Redemption,
  type RedemptionWish,
} from '../../backend/rewards/redemption-creation'
import { CreationForm } from '../../core/creation-form'
import type { Outcome } from '../../core/outcome'
import { Submit } from '../../core/submit'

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

  readonly prepare = () => this.creation.prepare(this.wish.peek())

  readonly redeem = new Submit(async (): Promise<Outcome<unknown>> => {
    const wish = this.wish.peek()
    for (const doubt of getRedemptionsInDoubt(wish)) {
      const earlier = await this.creation.settle([doubt])
      if (!earlier) continue
      earlier.tell()
      // The same reward may have gone to another account already. Until that is known, it goes to no second one.
      if (earlier.outcome.status !== 'done' || doubt.amount === wish.amount) return earlier.outcome
      this.earlierAmounts.value = [...this.earlierAmounts.peek(), doubt.amount]
    }
    return this.creation.run(wish)
  }).run
}
