import { Plus } from 'lucide-preact'
import { noUnpaidOrdersEvent } from '../../backend/payments/payment-events'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { BaseSheet } from '../../ui/overlays/base-sheet'
import { CallSheetBody } from '../../ui/overlays/call-sheets/call-sheet-body'
import { openSheet } from '../../ui/overlays/open-overlay'
import { EmptyPayments } from '../../ui/pictures/empty-payments'
import { getWording } from './payment-wording'

interface Props {
  counterparty: UserAgentModel
}

/** Says that nothing is unpaid with a counterparty, and how to go on. */
class NoUnpaidOrdersSheet extends BaseSheet<Props> {
  protected override readonly closeId = 'closeBottomSheet'

  override sendLoadEvent() {
    noUnpaidOrdersEvent(this.props.counterparty.userId)
  }

  override getHeaderDecoration() {
    return 'mb-4 bg-ground'
  }

  override getBody() {
    const { firstName, businessName } = this.props.counterparty
    return (
      <CallSheetBody
        picture={<EmptyPayments />}
        message={
          <div>
            <h2 class="h4_20ptMedium">{getString('103_MP_CA_no_pending_payment')}</h2>
            <p class="body2_14ptRegular mt-2 text-ink-soft">{getString('103_MP_CA_you_have_no_pending_amount')}</p>
            <p class="subTitle1_16ptMedium mt-1 wrap-anywhere">
              {[firstName, businessName].filter(Boolean).join(', ')}
            </p>
          </div>
        }
      >
        <PrimaryButton
          id="pay_new_order"
          title={getWording('newOrder')}
          icon={<Plus size={20} />}
          iconSide="right"
          onTap={() => this.context?.close('new')}
        />
        <SecondaryButton
          id="select_other"
          title={getWording('selectOther')}
          onTap={() => this.context?.close('other')}
        />
      </CallSheetBody>
    )
  }
}

/** Whether he pays for a new order with him, or looks at the orders of another. */
export const openNoUnpaidOrdersSheet = (counterparty: UserAgentModel) =>
  openSheet<'new' | 'other'>(<NoUnpaidOrdersSheet counterparty={counterparty} />).closed
