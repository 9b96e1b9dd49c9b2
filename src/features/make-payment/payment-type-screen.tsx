import { batch } from '@preact/signals'
import { getOrderCommodityName } from '../../backend/orders/order'
import { loadOwnProfile } from '../../backend/own-profile'
import type { BankDetails } from '../../backend/records/bank-details'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { showChange } from '../../core/loading/changes'
import { showToast } from '../../core/messages'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { bankAccountDetailsPickerIntent } from '../../navigation/bank-intents'
import { showFeedbackDialog } from '../../navigation/feedback-intents'
import { type AnyPage, pageStack } from '../../navigation/page-stack'
import {
  type KeptPayment,
  type MakePaymentProps,
  onlineStep,
  type PaymentEnd,
  settleCheckoutsLeft,
} from '../../navigation/payment-intents'
import { whenInFront } from '../../navigation/when-in-front'
import { sendGlobalEvent } from '../../platform/analytics'
import { playSuccessSound } from '../../platform/haptics'
import { colorStatusBar } from '../../platform/status-bar'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString, type TextKey } from '../../texts/localization'
import { BottomBar, PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { ServerHtml } from '../../ui/cards/server-html'
import { AmountField } from '../../ui/fields/amount-field'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ConfirmLiveScreen } from './confirm-live-screen'
import { LiveController } from './live-controller'
import { NewPayment } from './new-payment'
import { PaidOrderCard } from './paid-order-card'
import { PayeeCard } from './payee-card'
import { RecordPaymentScreen } from './record-payment-screen'
import { StandingStrip } from './standing-strip'

const statusBarGrey = '#cacccf'

/** The first step of every payment: how much for which order, and whether it is paid here or was paid elsewhere. */
export class PaymentTypeScreen extends BaseScreen<MakePaymentProps> {
  private readonly payment = new NewPayment(this.props)
  private readonly live = new LiveController(this.payment)
  private readonly isBuyer = getUserRoleEnum() === 'ca'
  private readonly firstAmount = this.payment.amount.peek()

  override onScreenReady() {
    const { order, party } = this.payment
    colorStatusBar(statusBarGrey)
    // The last step shows, and the gateway is told, who pays.
    void loadOwnProfile()
    sendGlobalEvent('app_add_payment_details_confirm_screen', 'PAGE_LOAD', {
      order_id: order.orderId,
      commodity: getOrderCommodityName(order),
      source_page: this.props.sourcePage,
      landing_page: 'confirm_payment_amount',
      zorvi_amount: order.totalAmount,
      agent_id: party?.userId,
    })
  }

  override componentDidMount() {
    super.componentDidMount()
    this.untilGone(this.payment.followNews())
    if (this.props.kept) this.openRecord(this.props.kept)
  }

  override onResume() {
    colorStatusBar(statusBarGrey)
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    colorStatusBar()
    this.live.leave()
  }

  /** What an earlier checkout has done is asked with every new connection, and when he comes back from a wallet's app. */
  private readonly settle = async () => {
    const { kind } = await this.live.settleEarlier()
    if (kind !== 'paid' || !this.context) return
    void this.context.closed.then(settleCheckoutsLeft).catch(() => {})
    this.closeSettled(this.context)
  }

  /** The last step may close before he is back on it, as the form for a new account does: then the one below it counts. */
  private closeSettled(start: AnyPage) {
    const last = this.getLastOnlineStep(start)
    whenInFront(last, () => this.close('paid'))
    void last.closed.then(() => start.isOpen && this.closeSettled(start))
  }

  /** A payment that he writes down stays open above it, and so does what a link has opened. */
  private getLastOnlineStep(start: AnyPage) {
    let last = start
    for (const page of pageStack.getAbove(start).filter(({ isFull }) => isFull)) {
      if (page.options.name !== onlineStep) break
      last = page
    }
    return last
  }

  override onInternetConnected() {
    void this.settle()
  }

  override onForeground() {
    void this.settle()
  }

  /** Closes all steps, whichever of them is in front: at once, or what lay covered would count as read. */
  private readonly close = (end: PaymentEnd) =>
    batch(() => {
      if (this.context) pageStack.closeStepsAbove(this.context)
      this.context?.close(end)
    })

  override onBackPressed() {
    if (this.live.canChange.peek()) this.context?.close(false)
    else this.close('unsure')
  }

  /** He is told also when he has gone back before the answer came. */
  private readonly end = (message: string, options?: { showAsSnackBar: boolean }) => {
    if (this.context?.isOpen) this.close('paid')
    else showChange()
    playSuccessSound()
    showToast(message, options)
    showFeedbackDialog('PAYMENT_CREATED', 'payments')
  }

  private readonly tellEdit = () => {
    if (this.payment.amountText.peek() === '') return
    const isEdited = this.payment.amount.peek() !== this.firstAmount
    sendGlobalEvent('app_add_payment_details_amount_edit', 'CLICK', { edit: isEdited ? 'yes' : 'no' })
  }

  private tellAction(action: 'record' | 'pay') {
    sendGlobalEvent('app_payment_action', 'CLICK', { screen: this.props.source, action })
  }

  private readonly record = async () => {
    if (!(await this.endTyping())) return
    this.tellAction('record')
    if (!this.payment.isAmountAllowed.peek()) return
    colorStatusBar()
    this.openRecord()
  }

  private openRecord(kept?: KeptPayment) {
    pageStack.open(
      <RecordPaymentScreen payment={this.payment} kept={kept} onLeave={this.close} onRecorded={this.end} />,
    )
  }

  private readonly payOnline = async () => {
    if (!(await this.endTyping())) return
    this.tellAction('pay')
    if (tellIfOffline('checkAndTryInternetConnectivity')) return
    colorStatusBar()
    void bankAccountDetailsPickerIntent({
      screen: 'make payment',
      counterparty: this.payment.party,
      preSelectedItem: this.live.account.peek(),
      onBankSelected: this.confirm,
    })
  }

  /** Gives back the account that he has chosen in the end. */
  private readonly confirm = async (account: BankDetails) => {
    const { live } = this
    if (tellIfOffline('checkAndTryInternetConnectivity')) return undefined
    live.account.value = account
    const screen = <ConfirmLiveScreen controller={live} onPaid={this.end} onLeave={this.close} />
    await pageStack.open(screen, { name: onlineStep }).closed
    return live.account.peek()
  }

  override getToolBar() {
    return (
      <>
        <PayeeCard party={this.payment.party} onBack={this.performBack} />
        <StandingStrip controller={this.live} />
      </>
    )
  }

  override getBody() {
    const { payment } = this
    const { paymentTerms } = AppPreferences
    const heading: TextKey = this.isBuyer ? 'amountToPayNow' : 'txt_amount_record_now'
    return (
      <div class="flex flex-col gap-4 px-4 pt-2 pb-4">
        <PaidOrderCard payment={payment} label="txt_amount_paid_till_now" amount={payment.paid} />
        <h2 class="subTitle1_16ptMedium text-ink">{getString(heading)}</h2>
        <div onFocusOut={this.tellEdit}>
          <AmountField limits={payment} controller={payment.amountText} label="enter_amount" id="etPayableAmount" />
        </div>
        <p class="body2_14ptRegular text-ink-soft">
          {getString('pendingAfterPayment')}:{' '}
          <span class="subTitle1_16ptBold text-berry-dark" data-testid="pending_amount">
            {getFormattedAmountWithRupeeSymbol(payment.getPending(payment.amount.value))}
          </span>
        </p>
        {paymentTerms && !['false', '0'].includes(paymentTerms) && (
          <ServerHtml html={paymentTerms} class="caption12ptRegular text-ink-soft" />
        )}
      </div>
    )
  }

  override getBottomBar() {
    const isAllowed = this.payment.isAmountAllowed.value
    const title = getString('record_payment')
    return (
      <BottomBar>
        {this.isBuyer ? (
          <>
            <PrimaryButton
              id="btnPayOnline"
              title={getString('payOnline')}
              title2={getString('txt_cashback_amount')}
              isEnabled={isAllowed}
              onTap={this.payOnline}
            />
            <SecondaryButton
              id="btnRecordPayment"
              title={title}
              onTap={this.record}
              class={`border ${isAllowed ? 'border-green text-green' : 'border-ink-faint text-ink-faint'}`}
            />
          </>
        ) : (
          <PrimaryButton id="btnRecordPayment" title={title} isEnabled={isAllowed} onTap={this.record} />
        )}
      </BottomBar>
    )
  }
}
