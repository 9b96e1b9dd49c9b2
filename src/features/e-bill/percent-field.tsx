import type { Signal } from '@preact/signals'
import { Component } from 'preact'
import type { EZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { getString } from '../../texts/localization'
import type { TextFormatter } from '../../ui/fields/edits'
import { decimalNumber } from '../../ui/fields/number-formatters'
import { TextFieldError } from '../../ui/fields/text-field-error'
import { without } from '../../ui/fields/text-formatters'
import { getLimitText } from './limit-text'

interface Props {
  controller: Signal<string>
  config: EZorviDynamicDataModel
  suffixText?: string
  autoFocus?: boolean
  enterKeyHint: 'done' | 'next'
}

const nothing = '0.0'

/** What a buyer takes for selling the goods, in per cent. */
export class PercentField extends Component<Props> {
  private isUntouched = true

  /** The "0.0" with which a bill begins makes way for the first digit: nobody means 0.05 who types a 5. */
  private readonly makeWay: TextFormatter = (old, edited) => {
    const { text, caret } = without(/%/g, edited)
    if (!this.isUntouched || text === nothing) return edited
    this.isUntouched = false
    const isFirstDigit = old.text.startsWith(nothing) && text.length === nothing.length + 1
    return isFirstDigit ? { text: text.charAt(caret - 1), caret: 1 } : edited
  }

  private readonly formatters = [this.makeWay, ...decimalNumber]

  override render({ config, ...field }: Props) {
    const { maxCommissionPercent, commissionError } = config
    return (
      <TextFieldError
        {...field}
        id="commission_percentage"
        labelText={getString('your_commission_percentage')}
        inputMode="decimal"
        inputFormatters={this.formatters}
        // To a field 0 would mean that there is no limit.
        maxValue={maxCommissionPercent || Number.MIN_VALUE}
        maxError={commissionError || getLimitText(maxCommissionPercent, '%')}
        isCheckedAtOnce
      />
    )
  }
}
