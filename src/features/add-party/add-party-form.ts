/*
 * Holds the state of the form for a new counterparty and derives from it what the screen may do
 * and what is sent. The name and number start from the contact, the rest starts empty. Typed
 * fields decide through `isFilledIn` whether the form can be submitted, while missing choices are
 * reported by `getMissingChoice`. `getParty` tidies the input, and `toJson` builds the request
 * from that result.
 */
import { computed, type Signal, signal } from '@preact/signals'
import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { getDisplayAddress } from '../../backend/records/district'
import type { LocationModel } from '../../backend/records/location-model'
import { getPartyRole } from '../../core/app-preferences'
import { tidyName } from '../../core/text-checks'
import type { ContactModel } from '../../navigation/party-intents'
import { isValidName } from './number-rules'

/** What is typed and chosen about a counterparty who has no account yet. */
export class AddPartyForm {
  readonly name: Signal<string>
  readonly mobileNumber: Signal<string>
  readonly businessName = signal('')
  readonly commodity = signal<CommodityPickerModel | undefined>(undefined)
  readonly location = signal<LocationModel | undefined>(undefined)

  constructor(contact: ContactModel) {
    this.name = signal(contact.name)
    this.mobileNumber = signal(contact.mobileNumber)
  }

  /** The phone book may bring a name that can't be typed here. */
  readonly isNameWrong = computed(() => {
    // An empty name isn't wrong, so an untouched form shows no error; `isFilledIn` rejects it
    // separately.
    const name = this.name.value.trim()
    return name !== '' && !isValidName(name)
  })

  readonly isFilledIn = computed(
    () => !this.isNameWrong.value && this.name.value.trim() !== '' && this.businessName.value.trim() !== '',
  )

  /** The text that asks for what is still to be chosen. */
  getMissingChoice() {
    // The commodity comes first: with both choices missing, its text is the one returned, and the
    // location is asked for at the next attempt.
    if (!this.commodity.peek()) return 'toast_select_commodity'
    return this.location.peek() ? undefined : 'toast_enter_location'
  }

  getParty() {
    // `peek()` reads without subscribing, so a caller that renders doesn't follow the form through
    // this method.
    const commodity = this.commodity.peek()
    const location = this.location.peek()
    return {
      name: tidyName(this.name.peek()),
      mobileNumber: this.mobileNumber.peek().trim(),
      businessName: tidyName(this.businessName.peek()),
      location: location ? getDisplayAddress(location) : '',
      commodityName: commodity ? getCommodityName(commodity) : '',
    }
  }

  toJson() {
    // Built on `getParty`, so the request carries the same tidied texts: "Raju  Kumar" is sent as
    // "Raju Kumar". Without a choice, `commodity_id` and `district_id` are "" and not left out; an
    // id of 12 is sent as "12".
    const { name, mobileNumber, businessName, location } = this.getParty()
    return {
      user_name: name,
      mobile_number: mobileNumber,
      business_name: businessName,
      location,
      commodity_id: String(this.commodity.peek()?.id ?? ''),
      district_id: this.location.peek()?.districtId ?? '',
      role: getPartyRole(),
    }
  }
}
