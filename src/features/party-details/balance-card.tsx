/*
 * Shows the amount open between the trader and a counterparty, with the buttons that belong to it.
 * Amount, loading state and reminder come from the controller's signals, so the card redraws as
 * they change and holds no state of its own. A tap on settling goes to settleDues, and one on the
 * reminder passes through remind, which first makes sure that there is a number.
 */
import { paymentReminderClickActionEvent } from '../../backend/counterparties/picker-events'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { getToldAmount } from '../../core/money'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { ReminderButton } from '../../ui/buttons/reminder-button'
import { ProgressRing } from '../../ui/overlays/progress-bar'
import { addNumber, settleDues } from './dealings'
import type { PartyDetailsController } from './party-details-controller'

interface Props {
  party: UserAgentModel
  controller: PartyDetailsController
}

/** It stays grey until the back end has confirmed it. */
const Balance = ({ controller }: Pick<Props, 'controller'>) => {
  const isLoading = controller.party.isLoading.value
  // A failed load counts as unconfirmed too: 900 known from a list stays faint after a refusal.
  const isCertain = !isLoading && !controller.party.failure.value
  return (
    <p class="flex items-center gap-3">
      <span class={`h2_32ptBold min-w-0 wrap-anywhere ${isCertain ? 'text-ink' : 'text-ink-faint'}`} data-testid="dues">
        {getToldAmount(controller.dues.value)}
      </span>
      {isLoading && <ProgressRing class="size-5 border-2 text-green" />}
    </p>
  )
}

async function remind({ party, controller }: Props) {
  // A reminder can't reach an invalid number, so the number is asked for and nothing is sent. The
  // click event is left out as well, since it stands for a real reminder.
  if (party.hasInvalidNumber) return void addNumber(party)
  paymentReminderClickActionEvent()
  return controller.remind()
}

const SettleButton = ({ party, isEnabled }: { party: UserAgentModel; isEnabled: boolean }) => {
  // The role is the counterparty's: from a 'ca' the payment is recorded, to anyone else it is
  // paid.
  const [Button, title] =
    party.role === 'ca' ? ([SecondaryButton, 'labelRecordPayment'] as const) : ([PrimaryButton, 'labelPay'] as const)
  return <Button id="settle_dues" title={getString(title)} isEnabled={isEnabled} onTap={() => settleDues(party)} />
}

/** What is due between the two, and how it is paid. */
export const BalanceCard = (props: Props) => {
  const { party, controller } = props
  // When nothing is due, the reminder disappears, whereas the settle button stays in place,
  // disabled.
  const isDue = controller.isPaymentDue.value
  return (
    <section class="mb-1 flex flex-col gap-4 bg-white p-4">
      <div>
        <h2 class="body2_14ptRegular text-ink-soft">{getString('balance_pending')}</h2>
        <Balance controller={controller} />
      </div>
      {getUserRoleEnum() === 'la' && isDue && (
        <ReminderButton reminder={controller.reminder} onTap={() => remind(props)} />
      )}
      {!party.isManagedClient && <SettleButton party={party} isEnabled={isDue} />}
    </section>
  )
}
