/*
 * Asks for a mobile number in a bottom sheet and looks up the trader behind it. An unknown number
 * closes the sheet and is handed to the caller, who can go on with the form. A known trader is
 * shown on a result page above the sheet, which closes when he was added there. Otherwise the
 * sheet stays, and the number can be changed.
 */
import { signal } from '@preact/signals'
import { createRef } from 'preact'
import {
  pickerAddLoaderBuyerBottomSheetPageLoad,
  pickerAddLoaderBuyerSubmitNumberClickEvent,
} from '../../backend/counterparties/picker-events'
import { getUserRoleEnum } from '../../core/app-preferences'
import { hideSoftKeyboard } from '../../platform/clipboard'
import { getString } from '../../texts/localization'
import { BaseBottomSheetWidget } from '../../ui/base-bottom-sheet-widget'
import { ButtonPrimary } from '../../ui/button'
import { openModelBottomSheet } from '../../ui/open-overlay'
import { ZorviMobileInputWidget } from '../../ui/zorvi-mobile-input-widget'
import { openSearchResult } from './add-party-search-result-screen'
import { isValidMobileNumber } from './number-rules'
import { findTrader } from './party-dialogue'

/** Either the trader behind the number was added, or nobody is known by it and the form goes on. */
type Result = 'added' | { unknownNumber: string }

/**
 * Milliseconds between the return from the result page and the focus on the number field.
 */
const untilKeyboard = 500

/** Asks for the mobile number of a new counterparty. */
class AddPickerPartyScreenBottomSheet extends BaseBottomSheetWidget {
  protected override readonly closeId = 'close'
  private readonly mobile = signal('')
  /**
   * True for the role "ca", and then the texts speak of adding a loader; for other roles they
   * speak of a buyer.
   */
  private readonly isBuyer = getUserRoleEnum() === 'ca'
  private readonly body = createRef<HTMLDivElement>()

  override onBottomSheetLoadEvent() {
    pickerAddLoaderBuyerBottomSheetPageLoad()
  }

  private readonly lookUp = async () => {
    // Read once, so that the event, the search and the result all concern the same number, even if
    // the field changes during the wait.
    const mobileNumber = this.mobile.peek()
    pickerAddLoaderBuyerSubmitNumberClickEvent(mobileNumber)
    void hideSoftKeyboard()
    const trader = await findTrader(mobileNumber, { showAsSnackBar: false })
    // "unknown" is an answer and closes the sheet; the check below catches a search that gave no
    // trader, and there the sheet stays open.
    if (trader === 'unknown') return this.context?.close({ unknownNumber: mobileNumber })
    if (!trader) return
    // When nothing was added, the field gets the focus again after the delay. It is looked up only
    // then, and the optional steps do nothing if the sheet has gone by that time.
    if (await openSearchResult({ trader, mobileNumber, isAddedFromPhonebook: false })) this.context?.close('added')
    else setTimeout(() => this.body.current?.querySelector('input')?.focus(), untilKeyboard)
  }

  override getTitle() {
    return getString(this.isBuyer ? 'addNewLoader' : 'addNewBuyer')
  }

  override getBottomSheetBody() {
    return (
      <div ref={this.body} class="flex flex-col gap-8 px-4 pb-4">
        <ZorviMobileInputWidget controller={this.mobile} autoFocus />
        <ButtonPrimary
          id="add_agent"
          title={getString(this.isBuyer ? 'add_loader' : 'add_buyer').toUpperCase()}
          isEnabled={isValidMobileNumber(this.mobile.value)}
          onTap={this.lookUp}
        />
      </div>
    )
  }
}

/**
 * `Result` has to match what `lookUp` passes to `close`: "added", or an object with the unknown
 * number.
 */
export const openNumberSheet = () => openModelBottomSheet<Result>(<AddPickerPartyScreenBottomSheet />)
