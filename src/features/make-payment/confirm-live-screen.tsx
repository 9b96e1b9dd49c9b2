import { effect, signal } from '@preact/signals'
import { formatAccountNumber } from '../../core/account-numbers'
import { AppPreferences } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { bankAccountDetailsPickerIntent } from '../../navigation/bank-intents'
import { unlockIntent } from '../../navigation/lock-intents'
import { pageStack } from '../../navigation/page-stack'
import { onlineStep, type PaymentEnd } from '../../navigation/payment-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { playNegativeSound } from '../../platform/haptics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString, type TextKey } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { CashBackBand } from '../../ui/cards/cash-back-band'
import { DividerLine } from '../../ui/cards/divider'
import { askForAnother } from '../../ui/overlays/ask-for-another'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { payAtGateway } from '../../ui/pages/checkout-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { EditAmountScreen } from './edit-amount-screen'
import { FactRow } from './fact-row'
import type { LiveController } from './live-controller'
import { OrderDues } from './paid-order-card'
import { PartiesSection } from './parties-section'
import { StandingStrip } from './standing-strip'
import { WayToPaySection } from './way-to-pay'

interface Props {
  controller: LiveController
  onPaid: (message: string) => unknown
  /** The trader goes back although he may have paid. */
  onLeave: (end: PaymentEnd) => unknown
}

/** A payment once more, and the one tap that pays it: online, or from the trader's credit line. */
export class ConfirmLiveScreen extends BaseScreen<Props> {
  private readonly isUnderWay = signal(false)

  override onScreenReady() {
    const { payment, canChange, checkCredit } = this.props.controller
    payment.latestOrder.keepCurrent()
    this.untilGone(
      payment.amount.subscribe(checkCredit),
      effect(() => {
        payment.isSent.value = this.isUnderWay.value || !canChange.value
      }),
    )
  }

  override onBackPressed() {
    if (this.props.controller.canChange.peek()) super.onBackPressed()
    else this.props.onLeave('unsure')
  }

  private readonly editAmount = () => {
    sendGlobalEvent('app_payments_bank_details_confirm_amount_edit', 'CLICK')
    pageStack.open(<EditAmountScreen payment={this.props.controller.payment} />, { name: onlineStep })
  }

  private readonly editAccount = async () => {
    const { account, payment } = this.props.controller
    if (tellIfOffline('checkAndTryInternetConnectivity')) return
    sendGlobalEvent('app_payments_bank_details_confirm_account_edit', 'CLICK')
    const chosen = await bankAccountDetailsPickerIntent({
      screen: 'make payment',
      counterparty: payment.party,
      preSelectedItem: account.peek(),
    })
    if (chosen) account.value = chosen
  }

  private readonly pay = async () => {
    if (!(await this.props.controller.payment.isAsRead(changeWithLoader))) return
    this.isUnderWay.value = true
    await this.send()
    if (this.context?.isOpen) this.isUnderWay.value = false
  }

  private async send() {
    const { controller, onPaid } = this.props
    const { kind, message } = await controller.pay({
      wait: changeWithLoader,
      unlock: unlockIntent,
      askForAnother,
      payAtGateway,
    })
    if (kind === 'paid') return onPaid(message)
    if (kind !== 'unknown') playNegativeSound()
    if (message) showToast(message, { showAsSnackBar: false })
  }

  override getToolBar() {
    return (
      <>
        <ToolBar title={getString('paymentDetails')} onBack={this.performBack} />
        <StandingStrip controller={this.props.controller} />
      </>
    )
  }

  override getBody() {
    const { controller } = this.props
    const { payment } = controller
    const account = controller.account.value
    const canChange = controller.offersChange.value
    return (
      <>
        <PartiesSection counterparty={payment.party} link="payingTo" />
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
        <FactRow
          label="bank_account"
          onChange={canChange ? this.editAccount : undefined}
          changeId="change_account"
          changeTitle="edit"
        >
          <p>{account?.bankAccountHolderName}</p>
          <p class="body2_14ptRegular text-ink-soft">
            {getString('textLabelAccountNumber')} {formatAccountNumber(account?.bankAccountNumber)}
          </p>
          <p class="body2_14ptRegular text-ink-soft">
            {getString('ifsc_code')} {account?.bankIfscCode}
          </p>
        </FactRow>
        <DividerLine thickness={8} />
        <WayToPaySection controller={controller} />
      </>
    )
  }

  /** What a checkout has done is only asked; a credit payment in doubt is sent again. */
  private getNextStep(): TextKey {
    const { offersChange, checkoutInSight } = this.props.controller
    if (offersChange.value) return 'makePayment'
    return checkoutInSight.value ? 'check_status' : 'try_again'
  }

  override getBottomBar() {
    const { offersChange, canPay, way } = this.props.controller
    return (
      <>
        {AppPreferences.cbIsEligibleOnline && way.value !== 'credit' && <CashBackBand />}
        <BottomButton
          id="btnMakePayment"
          title={getString(this.getNextStep())}
          isEnabled={!offersChange.value || canPay.value}
          isBinding
          onTap={this.pay}
        />
      </>
    )
  }
}
