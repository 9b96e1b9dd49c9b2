import { addDigit } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { EditTextError } from '../../ui/edit-text-error'
import { amountFilterFormatter } from '../../ui/text-formatters'
import type { CreateOrderBloc } from './create-order-bloc'

const formatters = [amountFilterFormatter]

/** What the whole order costs, in rupees. */
export const OrderAmountField = ({ bloc, autoFocus }: { bloc: CreateOrderBloc; autoFocus?: boolean }) => (
  <EditTextError
    id="etAmount"
    controller={bloc.totalAmount}
    error={bloc.amountError}
    labelText={getString('orderItemAmountLabel')}
    prefix="₹"
    inputMode="numeric"
    enterKeyHint="done"
    autoFocus={autoFocus}
    inputFormatters={formatters}
    isEnabled={bloc.state.value === 'new'}
    minValue={bloc.minAmount}
    maxValue={bloc.maxAmount}
    minError={addDigit(getString('toast_min_order_amount'), bloc.minAmount)}
    maxError={addDigit(getString('toast_max_order_amount'), bloc.maxAmount)}
  />
)
