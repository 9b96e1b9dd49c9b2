import { computed } from '@preact/signals'
import type { BankDetails } from '../../backend/records/bank-details'
import {
  createRedemptionCreation,
  getRedemptionsInDoubt,
  type RedemptionWish,
} from '../../backend/rewards/redemption-creation'
import { done, type Outcome } from '../../core/outcome'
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
    const earlier = await this.settleEarlier()
    return earlier ?? this.creation.run(this.wish)
  }).run

  /** The same reward may have gone to another account already. Until that is known, it goes to no second one. */
  private async settleEarlier(): Promise<Outcome<unknown> | undefined> {
    const present = JSON.stringify(this.wish)
    for (const wish of getRedemptionsInDoubt().filter((wish) => JSON.stringify(wish) !== present)) {
      const found = await this.creation.trace(wish)
      if (found.status !== 'done') return found
      if (found.value) return done(undefined)
    }
    return undefined
  }

  readonly leave = () => this.creation.leave()
}
