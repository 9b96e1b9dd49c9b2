/*
 * Ties one text signal to a field for rupee amounts. Whenever the signal changes, its text is
 * parsed, brought to whole rupees and handed to `limits`, whose answer stands as the field's
 * error.
 */
import type { Signal } from '@preact/signals'
import type { PaymentLimits } from '../../backend/payments/payment-limits'
import { toTypedAmount, toWholeRupees } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
import { wholeAmount } from './number-formatters'
import { SelectUntilTyped } from './select-until-typed'
import { TextField } from './text-field'

interface Props {
  limits: PaymentLimits
  /**
   * Holds the text as it stands in the field, commas included, so whoever reads it must parse it
   * first.
   */
  controller: Signal<string>
  label: TextKey
  id: string
  autoFocus?: boolean
}

/** How much is paid, in whole rupees. It says from the first moment what is wrong. */
export const AmountField = ({ limits, controller, label, id, autoFocus }: Props) => (
  <SelectUntilTyped controller={controller}>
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
  </SelectUntilTyped>
)
