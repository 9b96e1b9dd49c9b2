import type { Signal } from '@preact/signals'
import { Component } from 'preact'
import type { PaymentLimits } from '../../backend/payments/payment-limits'
import { toTypedAmount, toWholeRupees } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
import { wholeAmount } from './number-formatters'
import { TextField } from './text-field'

interface Props {
  limits: PaymentLimits
  controller: Signal<string>
  label: TextKey
  id: string
  autoFocus?: boolean
}

/**
 * How much is paid, in whole rupees. It says from the first moment what is wrong. What was filled in for him is selected
 * while he is in the field: until he taps again, his first key takes its place.
 */
export class AmountField extends Component<Props> {
  private selected: HTMLInputElement | undefined
  private hasTyped = false
  private stopFollowing?: () => void

  override componentDidMount() {
    // What is due may change meanwhile: the field shows that first.
    this.stopFollowing = this.props.controller.subscribe(() => queueMicrotask(this.select))
  }

  override componentWillUnmount() {
    this.stopFollowing?.()
  }

  /** Also at the end of the first tap, which has placed the caret. */
  private readonly select = () => this.selected?.select()

  private readonly enter = ({ target }: FocusEvent) => {
    if (!this.hasTyped) this.selected = target as HTMLInputElement
    this.select()
  }

  private readonly leave = () => {
    this.selected = undefined
  }

  /** A tap on selected text would place no caret. The first one brings the focus after this. */
  private readonly beginTap = () => {
    this.selected?.setSelectionRange(0, 0)
    this.selected = undefined
  }

  private readonly type = () => {
    this.hasTyped = true
    this.selected = undefined
  }

  override render({ limits, controller, label, id, autoFocus }: Props) {
    return (
      <div
        onFocusIn={this.enter}
        onFocusOut={this.leave}
        onMouseDown={this.beginTap}
        onClick={this.select}
        onInputCapture={this.type}
      >
        <TextField
          id={id}
          controller={controller}
          labelText={getString(label)}
          prefix={getString('rupee_symbol')}
          inputMode="numeric"
          enterKeyHint="done"
          autoFocus={autoFocus}
          inputFormatters={wholeAmount}
          error={limits.getMistake(toWholeRupees(toTypedAmount(controller.value)))}
        />
      </div>
    )
  }
}
