/*
 * Ties the shared text field to the controller's total amount. The same two limits from the
 * controller serve for the check and, formatted, for the messages, so a message can't name another
 * limit than the one applied. Typing is possible only while the controller's `state` is "new"; in
 * any other state the amount is shown but locked.
 */
import { getFormattedAmount } from '../../core/money'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { wholeAmount } from '../../ui/fields/number-formatters'
import { TextFieldError } from '../../ui/fields/text-field-error'
import type { CreateOrderController } from './create-order-controller'

/** What the whole order costs, in rupees. */
export const OrderAmountField = ({
  controller,
  autoFocus,
}: {
  controller: CreateOrderController
  autoFocus?: boolean
}) => (
  <TextFieldError
    id="etAmount"
    controller={controller.totalAmount}
    error={controller.amountError}
    labelText={getString('orderItemAmountLabel')}
    prefix="₹"
    inputMode="numeric"
    enterKeyHint="done"
    autoFocus={autoFocus}
    inputFormatters={wholeAmount}
    isEnabled={controller.state.value === 'new'}
    minValue={controller.minAmount}
    maxValue={controller.maxAmount}
    minError={fill(getString('toast_min_order_amount'), getFormattedAmount(controller.minAmount))}
    maxError={fill(getString('toast_max_order_amount'), getFormattedAmount(controller.maxAmount))}
  />
)
