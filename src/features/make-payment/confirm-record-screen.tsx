import { askAboutEqual } from '../../backend/payments/equal-checkout'
import { AppPreferences } from '../../core/app-preferences'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { addPhotoPickerIntent } from '../../navigation/order-intents'
import { pageStack } from '../../navigation/page-stack'
import type { PaymentEnd } from '../../navigation/payment-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { playNegativeSound } from '../../platform/haptics'
import { tellIfOffline, tellRefusal } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { UnreadCheckouts } from '../../ui/cards/checkout-strip'
import { CreationStrip } from '../../ui/cards/creation-strip'
import { DividerLine } from '../../ui/cards/divider'
import { askForAnother } from '../../ui/overlays/ask-for-another'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { AddImageSlider } from '../../ui/photos/add-image-slider'
import { EditAmountScreen } from './edit-amount-screen'
import { EditModeScreen } from './edit-mode-screen'
import { FactRow } from './fact-row'
import { OrderDues } from './paid-order-card'
import { PartiesSection } from './parties-section'
import type { RecordController } from './record-controller'

interface Props {
  controller: RecordController
  onRecorded: (message: string, options: { showAsSnackBar: boolean }) => unknown
  /** The trader goes back although the payment is recorded, or may be. */
  onLeave: (end: PaymentEnd) => unknown
}

const notices = {
  failed: 'paymentNotAdded',
  unsure: 'paymentMayBeAdded',
  created: 'paymentAddedWithoutReceipt',
} as const

/** A recorded payment once more, and the one tap that records it. */
export class ConfirmRecordScreen extends BaseScreen<Props> {
  override onScreenReady() {
    const { watchEqual, payment } = this.props.controller
    this.untilGone(watchEqual())
    payment.latestOrder.keepCurrent()
    sendGlobalEvent('app_payments_record_confirm_screen', 'PAGE_LOAD')
  }

  override onBackPressed() {
    const state = this.props.controller.state.peek()
    if (state === 'new') super.onBackPressed()
    else this.props.onLeave(state === 'created' ? 'paid' : 'unsure')
  }

  private readonly editAmount = () => {
    sendGlobalEvent('app_payments_record_confirm_amount_edit', 'CLICK')
    pageStack.open(<EditAmountScreen payment={this.props.controller.payment} />)
  }

  private readonly editMode = () => {
    sendGlobalEvent('app_payments_record_confirm_mode_edit', 'CLICK')
    pageStack.open(<EditModeScreen controller={this.props.controller} />)
  }

  private readonly editReceipts = async () => {
    const { receipts, payment } = this.props.controller
    if (receipts.peek().length > 0) sendGlobalEvent('app_payments_record_confirm_receipt_edit', 'CLICK')
    const chosen = await addPhotoPickerIntent({
      screen: 'payments_receipt',
      images: receipts,
      maximum: AppPreferences.maxImagesAllowed,
      pickedUser: payment.party,
    })
    if (chosen) receipts.value = chosen
  }

  private sendSubmitEvent() {
    const { controller } = this.props
    sendGlobalEvent('app_payments_record_confirm_submit', 'CLICK', {
      agent_id: controller.payment.party?.userId ?? '',
      amount: String(controller.payment.amount.peek()),
      mode: getString(controller.mode.peek()).toLowerCase(),
      date: controller.displayDate.peek(),
      receipt_count: String(controller.receipts.peek().length),
    })
  }

  private readonly record = async () => {
    const { controller } = this.props
    const { isSent, isAsRead } = controller.payment
    if (!(await isAsRead(changeWithLoader))) return
    isSent.value = true
    await this.send()
    if (this.context?.isOpen) isSent.value = controller.state.peek() !== 'new'
  }

  private async send() {
    const { controller, onRecorded } = this.props
    const { amount, order } = controller.payment
    // By bank, it may be the money that he has paid online.
    const isByBank = controller.mode.peek() === 'bank'
    const equal = isByBank && (await askAboutEqual(amount.peek(), askForAnother, order.orderId))
    if (equal) return equal.kind === 'paid' ? onRecorded(equal.message, { showAsSnackBar: true }) : undefined
    const isNew = await controller.askAboutEarlier({ wait: changeWithLoader, askForAnother })
    if (isNew === undefined) return
    if (controller.state.peek() === 'new') this.sendSubmitEvent()
    // The earlier one is there already. If he stayed here, another amount would be taken for it.
    if (isNew && tellIfOffline('checkAndTryInternetConnectivity')) return
    const outcome = await changeWithLoader(controller.record())
    if (!outcome || outcome.status === 'ended') return
    if (outcome.status === 'done') {
      const showAsSnackBar = controller.receipts.peek().length > 0
      return onRecorded(getString('paymentAddedSuccessfully'), { showAsSnackBar })
    }
    playNegativeSound()
    tellRefusal(outcome)
  }

  override getToolBar() {
    const { controller } = this.props
    return (
      <>
        <ToolBar title={getString('paymentDetails')} onBack={this.performBack} />
        <UnreadCheckouts orderId={controller.payment.order.orderId} hasFailuresOnly />
        <CreationStrip notice={controller.notice.value} texts={notices} id="payment_state" />
      </>
    )
  }

  override getBody() {
    const { controller } = this.props
    const { payment, mode, receipts } = controller
    const canChange = controller.state.value === 'new'
    return (
      <>
        <PartiesSection counterparty={payment.party} link="paid_to" />
        <DividerLine />
        <FactRow
          label="paymentDetailsPaymentAmount"
          onChange={canChange ? this.editAmount : undefined}
          changeId="change_amount"
        >
          <span class="h4_20ptBold">{getFormattedAmountWithRupeeSymbol(payment.amount.value)}</span>
        </FactRow>
        <OrderDues payment={payment} />
        <DividerLine />
        <FactRow label="modeOfPayment" onChange={canChange ? this.editMode : undefined} changeId="change_mode">
          {getString(mode.value)}
        </FactRow>
        <FactRow label="dateOfPayment_">{controller.displayDate.value}</FactRow>
        <DividerLine thickness={8} />
        <AddImageSlider
          images={receipts.value}
          titleText={getString('paymentReceiptPhoto_')}
          onEditClick={canChange ? this.editReceipts : undefined}
        />
      </>
    )
  }

  override getBottomBar() {
    const { payment, state } = this.props.controller
    const isNew = state.value === 'new'
    return (
      <BottomButton
        id="btnRecordPayment"
        title={getString(isNew ? 'record_payment' : 'try_again')}
        isEnabled={payment.isSent.value || payment.isAmountAllowed.value}
        isBinding
        onTap={this.record}
      />
    )
  }
}
