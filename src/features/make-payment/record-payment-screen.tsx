/*
 * Asks how and when a payment was made, then leads on to the photo picker and from there to the
 * confirmation page. One controller serves all three, so they share mode, date and receipts. Each
 * page opened from here is counted as a step of the kept form, and after a restart the same number
 * of pages is opened again on top of this one. The flow ends through the callbacks in the props,
 * which the confirmation page gets too.
 */
import { AppPreferences } from '../../core/app-preferences'
import type { UploadFileModel } from '../../core/upload-list'
import { addPhotoPickerIntent } from '../../navigation/order-intents'
import { pageStack } from '../../navigation/page-stack'
import type { KeptPayment, PaymentEnd } from '../../navigation/payment-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { PartyCard } from '../../ui/cards/party-card'
import { BaseScreen } from '../../ui/pages/base-screen'
import { beginForm } from '../../ui/pages/begin-form'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ConfirmRecordScreen } from './confirm-record-screen'
import { ModeAndDate, tellMode, tellModeAndDate } from './mode-and-date'
import type { NewPayment } from './new-payment'
import { RecordController } from './record-controller'

interface Props {
  payment: NewPayment
  /** What he had written down when the phone threw the page away. */
  kept?: KeptPayment | undefined
  onRecorded: (message: string) => unknown
  /** Going back from here ends the whole flow. */
  onLeave: (end: PaymentEnd) => unknown
}

/** A payment that was made outside the app: how, when, and its receipts. */
export class RecordPaymentScreen extends BaseScreen<Props> {
  private readonly controller = beginForm(
    this,
    () => new RecordController(this.props.payment, this.props.kept),
    'paymentLeftWithoutReceipt',
  )

  override componentDidMount() {
    super.componentDidMount()
    const { receipts } = this.controller
    // The order is the one in which the pages follow each other: the picker lies below, the
    // confirmation above it.
    const steps = [this.addReceipts, () => this.confirm(receipts.peek())]
    // Without kept steps nothing is opened, 1 opens the picker, 2 opens the picker and then the
    // confirmation. A larger number opens no more than these two.
    for (const open of steps.slice(0, this.props.kept?.steps ?? 0)) open()
  }

  override onScreenReady() {
    sendGlobalEvent('app_payments_record_mode_screen', 'PAGE_LOAD')
    tellMode('bank')
  }

  /**
   * The base method isn't called, so what becomes of the page is up to `onLeave`.
   */
  override onBackPressed() {
    this.props.onLeave('left')
  }

  /**
   * Reached from the picker with the photos just added, and from mounting with the restored ones.
   * The receipts are set before the page opens, so it finds them in the controller from its first
   * drawing.
   */
  private readonly confirm = (receipts: readonly UploadFileModel[]) => {
    const { controller } = this
    const { onRecorded, onLeave } = this.props
    controller.receipts.value = receipts
    const page = pageStack.open(
      <ConfirmRecordScreen controller={controller} onRecorded={onRecorded} onLeave={onLeave} />,
    )
    void controller.kept.countStep(page.closed)
  }

  /**
   * Only a tap tells mode and date. Mounting calls `addReceipts` directly, so pages that are
   * merely opened again aren't told a second time.
   */
  private readonly goOn = () => {
    tellModeAndDate(this.controller)
    this.addReceipts()
  }

  private readonly addReceipts = () => {
    // The picker is given the receipts signal and not a copy of its list, so it starts from what
    // is already there when he comes back to it.
    const { controller } = this
    const closed = addPhotoPickerIntent({
      screen: 'payments_receipt',
      images: controller.receipts,
      maximum: AppPreferences.maxImagesAllowed,
      pickedUser: controller.payment.party,
      onImageAdded: this.confirm,
    })
    void controller.kept.countStep(closed)
  }

  override getToolBar() {
    const { party } = this.props.payment
    return (
      <>
        <ToolBar title={getString('record_payment')} onBack={this.performBack} />
        {party && <PartyCard party={party} />}
      </>
    )
  }

  override getBody() {
    return <ModeAndDate mode={this.controller.mode} date={this.controller.date} />
  }

  override getBottomBar() {
    // Only the date can be missing, because the mode starts as "bank". While the date is "" the
    // button stays disabled.
    return <ContinueButton isEnabled={this.controller.date.value !== ''} onTap={this.goOn} />
  }
}
