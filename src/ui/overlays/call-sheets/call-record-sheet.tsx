/*
 * Lets the trader call a counterparty, or the driver of a truck, from a sheet with one button. A
 * tap tells the opener and analytics first, then either has the back end connect the call or hands
 * the number to the phone's dialler. While a recorded call is being set up, a status line stands
 * in the button's place. The sheet closes by itself only when that set-up needs no second try;
 * after dialling it stays open. `callType`, `source` and `counterPartyIsManagedClient` together
 * choose the text, the events and the way of calling.
 */
import { Phone, PhoneCall } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { AppPreferences } from '../../../core/app-preferences'
import { Submit } from '../../../core/once/submit'
import { getRoleByUser, sendGlobalEvent } from '../../../platform/analytics'
import { launchPhoneIntent } from '../../../platform/launchers'
import { getString, type TextKey } from '../../../texts/localization'
import { PrimaryButton } from '../../buttons/button'
import { RichText } from '../../cards/rich-text'
import { BaseSheet } from '../base-sheet'
import { openSheet } from '../open-overlay'
import { CallSheetBody, CallSign } from './call-sheet-body'
import type { DSCallRecordingType } from './call-type'
import { type CallSource, noteContact, startRecordedCall } from './recorded-call'

interface Props {
  counterpartyNumber: string
  counterpartyName: string
  businessName: string
  callType: DSCallRecordingType
  /** From where the sheet was opened; "manage" calls the driver of a truck. */
  source: CallSource
  /** The post about which the trader calls. */
  postID?: string
  /** The id of the driver. */
  callerID?: string | number
  /** The number is customer care's, which speaks for the counterparty. */
  counterPartyIsManagedClient?: boolean
  onPageLoad?: () => void
  /**
   * Runs at the tap, before anything is dialled or asked of the back end, so it doesn't say that a
   * call came about.
   */
  onSubmit?: (option: 'recording' | 'direct') => void
}

const buttonTitles: Record<DSCallRecordingType, TextKey> = {
  RECORD_CALL: 'connectNow',
  PHONE_DIALER: 'call',
  MANAGED_CLIENT: 'callNow',
}

const inBold = (value: ComponentChildren) => <b class="font-bold text-berry">{value}</b>

/** The trader's own number as it is read out: "+91-9876543210". */
const getShownNumber = (number: string) => (number.includes('+91') ? number.replaceAll(' ', '-') : `+91-${number}`)

/** Puts the trader on the phone with a counterparty. */
class CallRecordScreen extends BaseSheet<Props> {
  /**
   * Its `isBusy` signal is read in `getBody`, which is what swaps the button for the status line
   * and back when a call has to be tried again.
   */
  private readonly recordedCall = new Submit(startRecordedCall)

  /**
   * Goes by `callType` alone; `counterPartyIsManagedClient` doesn't change what analytics is told.
   */
  private get managedClient() {
    return this.props.callType === 'MANAGED_CLIENT' ? 'yes' : 'no'
  }

  override sendLoadEvent() {
    if (this.props.source === 'manage')
      sendGlobalEvent('app_truck_manage_call_driver_popup', 'PAGE_LOAD', { role: getRoleByUser() })
    else
      sendGlobalEvent('app_counterparty_call_popup', 'PAGE_LOAD', {
        role: AppPreferences.userRole,
        managed_client: this.managedClient,
      })
    this.props.onPageLoad?.()
  }

  /**
   * An empty or absent `postID` spreads nothing, so the event then has no `post_id` key at all.
   */
  private sendSubmitEvent(option: string) {
    const { source, callerID, postID } = this.props
    if (source === 'manage')
      sendGlobalEvent('app_truck_call_driver_popup_submit', 'CLICK', {
        option,
        driver_id: callerID,
        role: getRoleByUser(),
      })
    else
      sendGlobalEvent('app_counterparty_call_popup_submit', 'CLICK', {
        option,
        managed_client: this.managedClient,
        role: AppPreferences.userRole,
        ...(postID && { post_id: postID }),
      })
  }

  private readonly call = async () => {
    const { counterpartyNumber, counterPartyIsManagedClient, callType, source, postID = '', onSubmit } = this.props
    const option = callType === 'RECORD_CALL' ? 'recording' : 'direct'
    onSubmit?.(option)
    this.sendSubmitEvent(option)
    if (callType === 'RECORD_CALL' && !counterPartyIsManagedClient) {
      // False means that the trader may have to try again, so the sheet stays and the button
      // returns. `startRecordedCall` notes the contact itself, which is why this branch returns
      // before `noteContact` below.
      if (await this.recordedCall.run(counterpartyNumber, source, postID)) this.context?.close()
      return
    }
    launchPhoneIntent(counterpartyNumber)
    // Not awaited, as the dialler is already open and nothing here depends on the answer. Without
    // a post `noteContact` does nothing.
    if (!counterPartyIsManagedClient) void noteContact(postID)
  }

  /** A text with the names of those who will speak with one another. */
  private textWithNames(key: TextKey, ...names: ComponentChildren[]) {
    // The brackets around a business stay with it at the end of a line. Not every trader has named his.
    const text = this.props.businessName
      ? getString(key).replace(/\s*\(\s*(%\ds)\s*\)/, ' (\u00a0$1\u00a0)')
      : getString(key).replace(/\s*(\(\s*%\ds\s*\)|from %\ds)/, '')
    // The text was changed before the names go in, so brackets or placeholders within a name are
    // left alone. With a business, "%1s (%2s)" keeps its brackets, now tied to the name by
    // no-break spaces; without one it has become "%1s", and the last of the names has no place
    // left in it.
    return <RichText text={text} values={names.map(inBold)} class="body1_16ptRegular wrap-anywhere" />
  }

  /**
   * The order of the cases matters: customer care's texts come before the one for drivers, and
   * that before the choice by `callType`. So names are shown only when customer care isn't
   * involved and the source isn't "manage".
   */
  private message() {
    const { callType, source, counterpartyName, businessName, counterPartyIsManagedClient } = this.props
    const isFromTruckBooking = source === 'truck_booking_details'
    const plain = (key: TextKey) => <p class="body1_16ptRegular">{getString(key)}</p>
    if (callType === 'MANAGED_CLIENT' && isFromTruckBooking) return plain('yourAccountIsManagedByZorvi')
    if (callType === 'MANAGED_CLIENT' || counterPartyIsManagedClient) return plain('call_MQ_UserThroughPhoneDialer')
    if (source === 'manage') return plain('callUserRecordingOffTxt')
    if (callType === 'RECORD_CALL')
      return this.textWithNames(
        'callRecordingBottomSheetText',
        <span class="whitespace-nowrap">{getShownNumber(AppPreferences.mobileNumber)}</span>,
        counterpartyName,
        businessName,
      )
    // Here the business is the second name and in the recorded text the third. `textWithNames`
    // looks for any digit in the placeholder, so it serves both, as long as the business is the
    // only name in brackets or after "from".
    return this.textWithNames(
      isFromTruckBooking ? 'callCounterPartyNormal' : 'callUserThroughPhoneDialer',
      counterpartyName,
      businessName,
    )
  }

  override getBody() {
    return (
      <CallSheetBody picture={<CallSign icon={PhoneCall} />} message={this.message()}>
        {this.recordedCall.isBusy.value ? (
          <p role="status" class="subTitle1_16ptMedium py-3 text-green-dark">
            {getString('callConnecting').toUpperCase()}
          </p>
        ) : (
          <PrimaryButton
            id="btn_call"
            title={getString(buttonTitles[this.props.callType])}
            icon={<Phone size={20} strokeWidth={1.5} />}
            onTap={this.call}
          />
        )}
      </CallSheetBody>
    )
  }
}

/**
 * The promise settles when the sheet closes and carries no result; it doesn't tell whether a call
 * was made.
 */
export const openCallRecordScreen = (call: Props) => openSheet<void>(<CallRecordScreen {...call} />).closed
