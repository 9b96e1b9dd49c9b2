/*
 * Draws one of the two amount fields for paying a new order, picked by `name`. Text, mistakes and
 * input rules come from the controller under that same name, so the component keeps no state. The
 * parent hears through callbacks when the field is emptied or submitted with an acceptable amount,
 * and leaving the field sends its event only for an amount above zero.
 */
import { sendGlobalEvent } from '../../platform/analytics'
import { vibrate } from '../../platform/haptics'
import { getString } from '../../texts/localization'
import { wholeAmount } from '../../ui/fields/number-formatters'
import { TextFieldError } from '../../ui/fields/text-field-error'
import type { AmountName, NewOrderPaymentController } from './new-order-payment-controller'

const fields = {
  total: { id: 'tv_enter_zorvi_amount', event: 'app_add_payment_zorvi_amount', enterKeyHint: 'next' },
  amountNow: { id: 'tv_enter_amount', event: 'app_add_payment_pay_amount', enterKeyHint: 'done' },
} as const

interface Props {
  name: AmountName
  controller: NewOrderPaymentController
  onEmptied: () => unknown
  /** He has typed an amount that will do. */
  onFilled: () => unknown
}

export const OrderAmount = ({ name, controller, onEmptied, onFilled }: Props) => {
  const { id, event, enterKeyHint } = fields[name]
  return (
    <div class="pr-4" onFocusOut={() => controller.getRupees(name) > 0 && sendGlobalEvent(event, 'CLICK')}>
      <TextFieldError
        id={id}
        controller={controller.amounts[name]}
        error={controller.mistakes[name]}
        labelText={getString('enter_amount')}
        prefix="₹"
        inputMode="numeric"
        enterKeyHint={enterKeyHint}
        inputFormatters={wholeAmount}
        {...controller.getRules(name)}
        onChanged={(text) => {
          // Any remaining text stops here, so the callback and the vibration come only when the
          // field has been emptied.
          if (text) return
          onEmptied()
          vibrate()
        }}
        onSubmitted={() => controller.isFilled.peek()[name] && onFilled()}
      />
    </div>
  )
}
