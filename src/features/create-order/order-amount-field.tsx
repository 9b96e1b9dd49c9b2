import { getFormattedAmount } from '../../core/money'
import { addDigit } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { TextFieldError } from '../../ui/fields/text-field-error'
import { amountFilterFormatter } from '../../ui/fields/text-formatters'
import type { CreateOrderController } from './create-order-controller'

const formatters = [amountFilterFormatter]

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
    inputFormatters={formatters}
    isEnabled={controller.state.value === 'new'}
    minValue={controller.minAmount}
    maxValue={controller.maxAmount}
    minError={addDigit(getString('toast_min_order_amount'), getFormattedAmount(controller.minAmount))}
    maxError={addDigit(getString('toast_max_order_amount'), getFormattedAmount(controller.maxAmount))}
    refusedError={getString('oneWholeAmount')}
  />
)
