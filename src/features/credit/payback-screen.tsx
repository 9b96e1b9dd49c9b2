import { Info } from 'lucide-preact'
import type { PaymentLimits } from '../../backend/payments/payment-limits'
import { AppPreferences } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { paymentSuccessIntent } from '../../navigation/credit-intents'
import { playNegativeSound, playSuccessSound } from '../../platform/haptics'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { getString, type TextKey } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { CashBackBand } from '../../ui/cards/cash-back-band'
import { CheckoutStrip, UnreadCheckouts } from '../../ui/cards/checkout-strip'
import { DividerDottedLine } from '../../ui/cards/divider'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { AmountField } from '../../ui/fields/amount-field'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { askForAnother } from '../../ui/overlays/ask-for-another'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { payAtGateway } from '../../ui/pages/checkout-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { CreditPaybackShimmer } from '../../ui/skeletons/credit-payback-shimmer'
import { askToRetry } from './ask-to-retry'
import { PaybackController } from './payback-controller'

interface FigureProps {
  label: TextKey
  amount: number
  id: string
  class?: string
}

const Figure = ({ label, amount, id, class: look = 'text-ink' }: FigureProps) => (
  <div class="flex flex-wrap items-baseline justify-between gap-x-4">
    <dt class="body2_14ptRegular text-ink-soft">{getString(label)}</dt>
    <dd class={`subTitle1_16ptBold ml-auto ${look}`} data-testid={id}>
      {getFormattedAmountWithRupeeSymbol(amount)}
    </dd>
  </div>
)

/** Where a buyer pays used credit back. */
export class PaybackScreen extends BaseScreen {
  private readonly controller = new PaybackController()

  override onScreenReady() {
    void this.controller.limits.reload()
  }

  override onInternetConnected() {
    void this.settleEarlier()
  }

  /** He may have paid in a wallet's app. */
  override onForeground() {
    void this.settleEarlier()
  }

  /** Nothing opens over what he does meanwhile: a failure stands at the page's head. */
  private readonly settleEarlier = async () => {
    const { kind, message } = await this.controller.settleEarlier()
    if (kind === 'paid') this.finish(message)
  }

  private readonly pay = async () => {
    // Nobody waits for the keyboard to go: what the button says as he taps is what he gets.
    void hideSoftKeyboard()
    const { kind, message } = await this.controller.pay({ wait: changeWithLoader, askForAnother, payAtGateway })
    if (kind === 'paid') return this.finish(message)
    if (message) showToast(message)
    if (kind === 'unknown') return
    playNegativeSound()
    if (this.context?.isInFront && (await askToRetry(kind, this.controller.amount.peek()))) await this.pay()
  }

  private finish(message: string) {
    showToast(message)
    playSuccessSound()
    // Where a notification has led him on meanwhile, he stays there.
    if (this.context?.isInFront) paymentSuccessIntent()
    else this.context?.close()
  }

  override getToolBar() {
    const checkout = this.controller.checkoutInSight.value
    return (
      <>
        <ToolBar title={getString('payBackCreditTitle')} onBack={this.performBack} />
        <UnreadCheckouts />
        {checkout && <CheckoutStrip checkout={checkout} />}
      </>
    )
  }

  private readonly drawForm = (limits: PaymentLimits) => {
    const { amountText, amount } = this.controller
    return (
      <div class="flex flex-col gap-4 px-4 py-6">
        <dl class="flex flex-col gap-4">
          <Figure label="totalCreditUsed" amount={limits.due} id="credit_used" />
          <Figure label="totalPayableAmount" amount={limits.due} id="payable_amount" />
          <Figure label="pendingAmount" amount={limits.getPending(amount.value)} id="pending_amount" class="text-red" />
        </dl>
        <DividerDottedLine />
        <AmountField limits={limits} controller={amountText} label="paybackCreditAmount" id="etPaybackAmount" />
        <TextWithIcon
          title={getString('textCreditPaymentCashback')}
          icon={<Info size={16} class="shrink-0" />}
          isIconAtTop
          class="caption12ptRegular gap-2 text-ink-soft"
        />
      </div>
    )
  }

  override getBody() {
    return (
      <LoadStateView source={this.controller.limits} skeleton={<CreditPaybackShimmer />}>
        {this.drawForm}
      </LoadStateView>
    )
  }

  override getBottomBar() {
    const { amount, checkoutInSight, canPay } = this.controller
    const title = getString(checkoutInSight.value ? 'check_status' : 'labelPayNow')
    return (
      <>
        {amount.value > 0 && AppPreferences.cbIsEligibleOnline && <CashBackBand />}
        <BottomButton id="btnPayNow" title={title} isEnabled={canPay.value} isBinding onTap={this.pay} />
      </>
    )
  }
}
