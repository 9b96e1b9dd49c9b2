import { signal } from '@preact/signals'
import { toTypedAmount, toWholeRupees } from '../../core/money'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { PartyCard } from '../../ui/cards/party-card'
import { AmountField } from '../../ui/fields/amount-field'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import type { NewPayment } from './new-payment'
import { PaidOrderCard } from './paid-order-card'

/** Changes the amount of a payment; true when he has. Whoever goes back instead leaves it as it was. */
export class EditAmountScreen extends BaseScreen<{ payment: NewPayment }> {
  private readonly text = signal(this.props.payment.amountText.peek())

  /** Until he types, the field goes on following what is due. */
  override componentDidMount() {
    super.componentDidMount()
    let before = this.text.peek()
    const follow = (latest: string) => {
      if (this.text.peek() === before) this.text.value = latest
      before = latest
    }
    this.untilGone(this.props.payment.amountText.subscribe(follow))
  }

  private readonly goOn = async () => {
    if (!(await this.endTyping())) return
    this.props.payment.amountText.value = this.text.peek()
    this.context?.close(true)
  }

  override getToolBar() {
    const { party } = this.props.payment
    return (
      <>
        <ToolBar title={getString('makePayment')} onBack={this.performBack} />
        {party && <PartyCard party={party} />}
      </>
    )
  }

  override getBody() {
    const { payment } = this.props
    return (
      <div class="flex flex-col gap-6 p-4">
        <PaidOrderCard payment={payment} label="balance_pending" amount={payment.toldDue} />
        <h2 class="subTitle1_16ptMedium text-ink">{getString('amountForPayment')}</h2>
        <AmountField limits={payment} controller={this.text} label="amount" id="etPayableAmount" autoFocus />
      </div>
    )
  }

  override getBottomBar() {
    return (
      <ContinueButton
        isEnabled={this.props.payment.allows(toWholeRupees(toTypedAmount(this.text.value)))}
        onTap={this.goOn}
      />
    )
  }
}
