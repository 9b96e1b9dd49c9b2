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

  readonly prepare = () => this.creation.prepare(this.wish.peek())

  readonly redeem = new Submit(async (): Promise<Outcome<unknown>> => {
    // The same reward may have gone to another account already. Until that is known, it goes to no second one.
    const earlier = await this.creation.settle(getRedemptionsInDoubt(this.wish.peek()))
    earlier?.tell()
    return earlier?.outcome ?? this.creation.run(this.wish.peek())
  }).run
}
