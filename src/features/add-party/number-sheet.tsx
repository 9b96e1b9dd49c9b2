/*
 * Takes a mobile number, asks whose it is and, when a trader can be linked, opens the search
 * result for him. The field and the button share one signal, so the button is enabled only while
 * the number is a valid mobile number. lookUp closes the sheet with "added" or with the unknown
 * number; otherwise the sheet stays open for another try.
 */
import { signal } from '@preact/signals'
import { createRef } from 'preact'
import {
  pickerAddLoaderBuyerBottomSheetPageLoad,
  pickerAddLoaderBuyerSubmitNumberClickEvent,
} from '../../backend/counterparties/picker-events'
import { getUserRoleEnum } from '../../core/app-preferences'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { MobileNumberField } from '../../ui/fields/mobile-number-field'
import { BaseSheet } from '../../ui/overlays/base-sheet'
import { openSheet } from '../../ui/overlays/open-overlay'
import { isValidMobileNumber } from './number-rules'
import { findTrader } from './party-dialogue'
import { openSearchResult } from './search-result-sheet'

/** Either the trader behind the number was added, or nobody is known by it and the form goes on. */
type Result = 'added' | { unknownNumber: string }

const untilKeyboard = 500

/** Asks for the mobile number of a new counterparty. */
class AddPickerPartyScreenBottomSheet extends BaseSheet {
  protected override readonly closeId = 'close'
  private readonly mobile = signal('')
  /**
   * The role "ca" is the buyer, who adds loaders; any other role gets the texts for adding a
   * buyer.
   */
  private readonly isBuyer = getUserRoleEnum() === 'ca'
  private readonly body = createRef<HTMLDivElement>()

  override sendLoadEvent() {
    pickerAddLoaderBuyerBottomSheetPageLoad()
  }

  private readonly lookUp = async () => {
    const mobileNumber = this.mobile.peek()
    pickerAddLoaderBuyerSubmitNumberClickEvent(mobileNumber)
    void hideSoftKeyboard()
    const trader = await findTrader(mobileNumber, { showAsSnackBar: false })
    if (trader === 'unknown') return this.context?.close({ unknownNumber: mobileNumber })
    // Neither a trader nor "unknown": findTrader has shown whatever message there is, and the
    // number stays in the field.
    if (!trader) return
    // Turning the found trader down brings the user back to this sheet, where the field gets the
    // focus again after 500 milliseconds. The optional chaining covers a sheet that is gone by
    // then.
    if (await openSearchResult({ trader, mobileNumber, isAddedFromPhonebook: false })) this.context?.close('added')
    else setTimeout(() => this.body.current?.querySelector('input')?.focus(), untilKeyboard)
  }

  override getTitle() {
    return getString(this.isBuyer ? 'addNewLoader' : 'addNewBuyer')
  }

  override getBody() {
    return (
      <div ref={this.body} class="flex flex-col gap-8 px-4 pb-4">
        <MobileNumberField controller={this.mobile} autoFocus />
        <PrimaryButton
          id="add_agent"
          title={getString(this.isBuyer ? 'add_loader' : 'add_buyer')}
          isEnabled={isValidMobileNumber(this.mobile.value)}
          onTap={this.lookUp}
        />
      </div>
    )
  }
}

export const openNumberSheet = () => openSheet<Result>(<AddPickerPartyScreenBottomSheet />)
