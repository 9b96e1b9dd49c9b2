import { CircleHelp } from 'lucide-preact'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { BaseSheet } from '../../ui/overlays/base-sheet'
import { CallSheetBody } from '../../ui/overlays/call-sheets/call-sheet-body'
import { openSheet } from '../../ui/overlays/open-overlay'

interface Props {
  isCancel: boolean
}

/** Asks whether an order is really to be cancelled or rejected. */
class RejectOrderBottomSheet extends BaseSheet<Props> {
  override sendLoadEvent() {
    sendGlobalEvent('app_orders_cancel_popup', 'PAGE_LOAD')
  }

  override getHeaderDecoration() {
    return 'mb-4 bg-ground'
  }

  override getBody() {
    const question = getString(this.props.isCancel ? 'cancelThisOrderSureLabel' : 'rejectThisOrderSureLabel')
    return (
      <CallSheetBody
        picture={
          <span class="flex size-24 items-center justify-center rounded-full bg-red-soft text-red">
            <CircleHelp size={44} strokeWidth={1.5} />
          </span>
        }
        message={<p class="subTitle1_16ptMedium">{question}</p>}
      >
        <PrimaryButton id="yes" isBinding title={getString('yes')} onTap={() => this.context?.close('yes')} />
        <SecondaryButton id="not_now" title={getString('not_now')} onTap={() => this.context?.close('no')} />
      </CallSheetBody>
    )
  }
}

/** Nothing comes back when the trader closes the sheet without an answer. */
export const openRejectOrderSheet = (isCancel: boolean) =>
  openSheet<'yes' | 'no'>(<RejectOrderBottomSheet isCancel={isCancel} />).closed
