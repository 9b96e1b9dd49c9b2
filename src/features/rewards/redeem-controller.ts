import { computed } from '@preact/signals'
import type { BankDetails } from '../../backend/records/bank-details'
import {
  createRedemptionCreation,
  getRedemptionsInDoubt,
  type RedemptionWish,
} from '../../backend/rewards/redemption-creation'
import type { Outcome } from '../../core/outcome'
import { Submit } from '../../core/submit'

/** Pays a reward out to the account that the trader has chosen: once, whatever the connection does. */
export class RedeemController {
  private readonly creation = createRedemptionCreation()
  private readonly wish: RedemptionWish

  constructor(amount: number, { id, bankAccountNumber, bankIfscCode }: BankDetails) {
    this.wish = { amount, bankId: id, accountNumber: bankAccountNumber, ifscCode: bankIfscCode }
  }

  readonly notice = computed(() => this.creation.getNotice(this.wish))

  readonly prepare = () => this.creation.prepare(this.wish)

  readonly redeem = new Submit(async (): Promise<Outcome<unknown>> => {
    // The same reward may have gone to another account already. Until that is known, it goes to no second one.
    const earlier = await this.creation.settle(getRedemptionsInDoubt(this.wish))
    return earlier?.outcome ?? this.creation.run(this.wish)
  }).run

  readonly leave = () => this.creation.leave()
}
