import { computed, signal } from '@preact/signals'
import { farm, isFarm } from '../../backend/records/farm'
import { AppPreferences } from '../../core/app-preferences'
import { containSpecialCharsOrNum, tidyName } from '../../core/text-checks'
import type { OnboardingUser } from './onboarding-controller'
import { ReferralCode } from './referral-code'

/** A name as it is typed, and whether it was refused since. */
export class NameField {
  readonly text = signal('')
  readonly name = computed(() => tidyName(this.text.value))
  readonly isRefused = signal(false)

  constructor(private readonly isReserved = (_name: string) => false) {}

  readonly onChanged = () => {
    this.isRefused.value = false
  }

  readonly check = () => {
    const name = this.name.peek()
    this.isRefused.value = containSpecialCharsOrNum(name) || this.isReserved(name)
    return !this.isRefused.peek()
  }
}

/** The names of somebody who registers, and the code of whoever has invited him. */
export class ProfileNameController {
  readonly isFarmer: boolean
  readonly fullName = new NameField()
  readonly businessName = new NameField(isFarm)
  readonly referralCode = new ReferralCode()
  /** Whoever came by an invitation link has brought his code already. */
  readonly isInvitedByLink = AppPreferences.isUserReferThroughLink
  private readonly fields: readonly NameField[]
  readonly canContinue = computed(() => this.fields.every(({ name }) => name.value !== ''))

  constructor({ isFarmer = false, firstName, businessName }: OnboardingUser) {
    this.isFarmer = isFarmer
    this.fields = isFarmer ? [this.fullName] : [this.fullName, this.businessName]
    this.fullName.text.value = firstName
    if (!isFarm(businessName)) this.businessName.text.value = businessName
  }

  /** Marks everything that is wrong. */
  async validate(): Promise<boolean> {
    const areNamesFine = this.fields.map(({ check }) => check()).every(Boolean)
    return (this.isInvitedByLink || (await this.referralCode.settle())) && areNamesFine
  }

  get names() {
    return {
      firstName: this.fullName.name.peek(),
      businessName: this.isFarmer ? farm : this.businessName.name.peek(),
    }
  }
}
