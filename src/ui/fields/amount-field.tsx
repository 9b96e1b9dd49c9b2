import { type Signal, signal } from '@preact/signals'
import { Component } from 'preact'
import type { PaymentLimits } from '../../backend/payments/payment-limits'
import { toWholeRupees } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
import { TextField } from './text-field'
import { amountFilterFormatter } from './text-formatters'

interface Props {
  limits: PaymentLimits
  controller: Signal<string>
  label: TextKey
  id: string
  autoFocus?: boolean
}

const formatters = [amountFilterFormatter]

/** How much is paid, in whole rupees. It says from the first moment what is wrong. */
export class AmountField extends Component<Props> {
  private readonly isRefused = signal(false)

  private readonly change = () => {
    this.isRefused.value = false
  }

  private readonly refuse = () => {
    this.isRefused.value = true
  }

  override render({ limits, controller, label, id, autoFocus }: Props) {
    const mistake = limits.getMistake(toWholeRupees(controller.value))
    return (
      <TextField
        id={id}
        controller={controller}
        labelText={getString(label)}
        prefix={getString('rupee_symbol')}
        inputMode="numeric"
        enterKeyHint="done"
        autoFocus={autoFocus}
        inputFormatters={formatters}
        error={this.isRefused.value ? getString('oneWholeAmount') : mistake}
        onChanged={this.change}
        onRefused={this.refuse}
      />
    )
  }
}
