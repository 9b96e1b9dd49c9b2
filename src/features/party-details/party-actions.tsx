/*
 * Draws a row of round buttons for dealing with a counterparty and hands each tap to the matching
 * function in dealings. Those functions check the connection, managed clients and a missing number
 * for themselves where it matters, so the row decides merely which circles are there. The last
 * place holds either the call or, while the number is invalid, the request for one.
 */
import { ClipboardPlus, HandCoins, Phone } from 'lucide-preact'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getString } from '../../texts/localization'
import { CircleAction } from '../../ui/buttons/circle-action'
import { addNumber, addOrder, addPayment, call } from './dealings'

interface Props {
  party: UserAgentModel
  /**
   * When false, the payment circle is left out altogether, not disabled.
   */
  isPaymentDue: boolean
}

/**
 * Shared by the circles that are ready for use; the one asking for a number goes without it and is
 * marked isIncomplete.
 */
const look = 'bg-primary text-white'

/** What the trader does most often with a counterparty. */
export const PartyActions = ({ party, isPaymentDue }: Props) => (
  <div class="my-1 flex bg-white px-2 py-4">
    <CircleAction
      id="add_order"
      icon={<ClipboardPlus size={24} strokeWidth={1.5} />}
      title={getString('add_order_agent_profile')}
      class={look}
      onTap={() => addOrder(party, 'top')}
    />
    {isPaymentDue && (
      <CircleAction
        id="add_payment"
        icon={<HandCoins size={24} strokeWidth={1.5} />}
        title={getString('add_payment_agent_profile')}
        class={look}
        onTap={() => addPayment(party)}
      />
    )}
    {party.hasInvalidNumber ? (
      <CircleAction
        id="add_number"
        icon={<Phone size={24} strokeWidth={1.5} />}
        title={getString('addMobileNumber')}
        isIncomplete
        onTap={() => addNumber(party)}
      />
    ) : (
      <CircleAction
        id="call"
        icon={<Phone size={24} strokeWidth={1.5} />}
        title={getString('call')}
        class={look}
        onTap={() => call(party)}
      />
    )}
  </div>
)
