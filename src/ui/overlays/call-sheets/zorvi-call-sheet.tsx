/*
 * Tells a managed client that customer care acts for him and offers one button to call it.
 * `source` chooses the text and the events; the number is the same in each case. Nothing here
 * closes the sheet after the call, so that is left to the cross or to whatever else closes a
 * sheet.
 */
import { Leaf, Phone } from 'lucide-preact'
import { sendGlobalEvent } from '../../../platform/analytics'
import { launchPhoneIntent } from '../../../platform/launchers'
import { getString } from '../../../texts/localization'
import { PrimaryButton } from '../../buttons/button'
import { BaseSheet } from '../base-sheet'
import { openSheet } from '../open-overlay'
import { CallSheetBody, CallSign } from './call-sheet-body'
import { getCareNumber } from './call-type'

interface Props {
  /** Truck booking: its introduction or its list. Without it the trader wanted to post something. */
  source?: 'info' | 'manage'
}

/** Tells a managed client that customer care does this for him, and calls it. */
class ZorviCallScreen extends BaseSheet<Props> {
  /**
   * "info" shares the feed's event with the case without a source; only "manage" has one of its
   * own.
   */
  override sendLoadEvent() {
    if (this.props.source === 'manage')
      sendGlobalEvent('app_truck_manage_call_driver_popup', 'PAGE_LOAD', { managed_client: 'yes' })
    else sendGlobalEvent('app_ds_feed_call_popup', 'PAGE_LOAD')
  }

  /**
   * Only "manage" reports the tap, but the call is made whatever the source. The number is looked
   * up at the tap, so it follows a change made while the sheet is open.
   */
  private readonly call = () => {
    if (this.props.source === 'manage')
      sendGlobalEvent('app_truck_call_driver_popup_submit', 'CLICK', { managed_client: 'yes' })
    launchPhoneIntent(getCareNumber())
  }

  /**
   * Here "info" and "manage" go together: either shows the text about calling, and no source the
   * one about the managed account.
   */
  override getBody() {
    const text = this.props.source ? 'call_MQ_UserThroughPhoneDialer' : 'yourAccountIsManagedByZorviMsg'
    return (
      <CallSheetBody picture={<CallSign icon={Leaf} />} message={<p class="body2_14ptRegular">{getString(text)}</p>}>
        <PrimaryButton
          id="btn_call_zorvi"
          title={getString('callZorvi')}
          icon={<Phone size={20} strokeWidth={1.5} />}
          onTap={this.call}
        />
      </CallSheetBody>
    )
  }
}

export const openZorviCallScreen = (props: Props = {}) => openSheet<void>(<ZorviCallScreen {...props} />).closed
