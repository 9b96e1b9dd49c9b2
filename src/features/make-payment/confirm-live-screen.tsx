import { BadgeIndianRupee } from 'lucide-preact'
import { formatAccountNumber } from '../../core/account-numbers'
import { AppPreferences } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import { showToast } from '../../core/messages'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { bankAccountDetailsPickerIntent } from '../../navigation/bank-intents'
import { unlockIntent } from '../../navigation/lock-intents'
import { pageStack } from '../../navigation/page-stack'
import { sendGlobalEvent } from '../../platform/analytics'
import { playNegativeSound } from '../../platform/haptics'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { DividerLine } from '../../ui/cards/divider'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { withLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { payAtGateway } from '../../ui/pages/checkout-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { getCheckoutFailure } from './checkout-failure'
import { EditAmountScreen } from './edit-amount-screen'
import { FactRow } from './fact-row'
import type { LiveController, Settlement } from './live-controller'
import { PartiesSection } from './parties-section'
import { StandingStrip } from './standing-strip'
import { WayToPaySection } from './way-to-pay'

interface Props {
  controller: LiveController
  onPaid: (message: string, options?: { showAsSnackBar: boolean }) => unknown
  /** It is known now what an earlier attempt has done. */
  onSettled: (settlement: Settlement) => unknown
  /** The trader goes back although he may have paid. */
  onLeave: () => unknown
}

/** A payment once more, and the one tap that pays it: online, or from the trader's credit line. */
export class ConfirmLiveScreen extends BaseScreen<Props> {
  private isPaying = false

  override onScreenReady() {
    void this.props.controller.checkCredit()
  }

  override onBackPressed() {
    if (this.props.controller.isOpen.peek()) super.onBackPressed()
    else this.props.onLeave()
  }

  private readonly editAmount = async () => {
    const { payment, checkCredit } = this.props.controller
    sendGlobalEvent('app_payments_bank_details_confirm_amount_edit', 'CLICK')
    if (await pageStack.open(<EditAmountScreen payment={payment} />).closed) void checkCredit()
  }

  private readonly editAccount = async () => {
    const { account, payment } = this.props.controller
    if (!isOnline.peek()) return showToast(getString('checkAndTryInternetConnectivity'))
    sendGlobalEvent('app_payments_bank_details_confirm_account_edit', 'CLICK')
    const chosen = await bankAccountDetailsPickerIntent({
      screen: 'make payment',
      counterparty: payment.party,
      preSelectedItem: account.peek(),
    })
    if (chosen) account.value = chosen
  }

  private readonly pay = async () => {
    if (this.isPaying) return
    this.isPaying = true
    try {
      await this.attempt()
    } finally {
      this.isPaying = false
    }
  }

  private async attempt() {
    const { controller, onSettled } = this.props
    if (!isOnline.peek()) return showToast(getString('checkAndTryInternetConnectivity'))
    const earlier = controller.hasOpenEnd() && (await withLoader(controller.settleEarlier.run()))
    if (earlier) return onSettled(earlier)
    return controller.way.peek() === 'credit' ? this.payByCredit() : this.payOnline()
  }

  private sendSubmitEvent(mode: 'online' | 'credit') {
    const amount = String(this.props.controller.payment.amount.peek())
    sendGlobalEvent('app_payments_bank_details_confirm_submit', 'CLICK', { mode, amount })
  }

  private async payOnline() {
    const { controller, onPaid } = this.props
    this.sendSubmitEvent('online')
    const opened = await withLoader(controller.openPayment.run())
    if (!opened || opened.status === 'ended') return
    if (opened.status !== 'done') return playNegativeSound()
    const { orderId } = controller.payment.order
    const checkout = await payAtGateway(opened.value, { orderId, amount: controller.payment.amount.peek() })
    // The trader has signed out, or it has turned out meanwhile that he has paid.
    if (!checkout) return
    const settlement = await withLoader(controller.conclude.run(checkout))
    if (settlement?.standing === 'paid') return onPaid(getString('paymentSuccess'))
    if (settlement?.standing !== 'failed') return
    playNegativeSound()
    if (checkout.end?.kind === 'failed') this.tellFailure(checkout.end.reason)
  }

  /** What he has cancelled himself needs no reminder. */
  private tellFailure(reason: string) {
    const failure = getCheckoutFailure(reason)
    if (failure === getString('paymentCancelled')) showToast(failure)
    else this.props.controller.failure.value = failure
  }

  private async payByCredit() {
    const { controller, onPaid } = this.props
    if (!(await unlockIntent())) return
    if (!isOnline.peek()) return showToast(getString('toast_info_unavailable_connect'))
    this.sendSubmitEvent('credit')
    const outcome = await withLoader(controller.payByCredit.run())
    if (!outcome || outcome.status === 'ended') return
    if (outcome.status === 'done') return onPaid(getString('paymentSuccess'), { showAsSnackBar: false })
    playNegativeSound()
    if (outcome.status === 'refused' && outcome.message) showToast(outcome.message, { showAsSnackBar: false })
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
    const isOpen = controller.isOpen.value
    return (
      <>
        <PartiesSection counterparty={payment.party} link="payingTo" />
        <DividerLine />
        <FactRow label="paidAmount_" onChange={isOpen ? this.editAmount : undefined} changeId="change_amount">
          <span class="h4_20ptBold">{getFormattedAmountWithRupeeSymbol(payment.amount.value)}</span>
        </FactRow>
        <DividerLine />
        <FactRow label="bank_account" onChange={isOpen ? this.editAccount : undefined} changeId="change_account">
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

  override getBottomBar() {
    const { isOpen, canPay } = this.props.controller
    return (
      <>
        {AppPreferences.cbIsEligibleOnline && (
          <TextWithIcon
            title={getString('eligible_for_cashback')}
            icon={<BadgeIndianRupee size={20} strokeWidth={1.5} class="shrink-0" />}
            class="subTitle2_14ptMedium justify-center gap-2 bg-blue px-4 py-2 text-white"
          />
        )}
        <BottomButton
          id="btnMakePayment"
          title={getString(isOpen.value ? 'makePayment' : 'try_again').toUpperCase()}
          isEnabled={!isOpen.value || canPay.value}
          onTap={this.pay}
        />
      </>
    )
  }
}
