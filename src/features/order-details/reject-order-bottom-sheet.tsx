import { CircleHelp } from 'lucide-preact'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BaseBottomSheetWidget } from '../../ui/base-bottom-sheet-widget'
import { ButtonPrimary, ButtonSecondary } from '../../ui/button'
import { CallSheetBody } from '../../ui/call-sheets/call-sheet-body'
import { openModelBottomSheet } from '../../ui/open-overlay'

interface Props {
  isCancel: boolean
}

/** Asks whether an order is really to be cancelled or rejected. */
class RejectOrderBottomSheet extends BaseBottomSheetWidget<Props> {
  override onBottomSheetLoadEvent() {
    sendGlobalEvent('app_orders_cancel_popup', 'PAGE_LOAD')
  }

  override getHeaderDecoration() {
    return 'mb-4 bg-ground'
  }

  override getBottomSheetBody() {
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
        <ButtonPrimary id="yes" title={getString('yes').toUpperCase()} onTap={() => this.context?.close('yes')} />
        <ButtonSecondary
          id="not_now"
          title={getString('not_now').toUpperCase()}
          onTap={() => this.context?.close('no')}
        />
      </CallSheetBody>
    )
  }
}

/** Nothing comes back when the trader closes the sheet without an answer. */
export const openRejectOrderBottomSheet = (isCancel: boolean) =>
  openModelBottomSheet<'yes' | 'no'>(<RejectOrderBottomSheet isCancel={isCancel} />).closed
