import { AlarmClock } from 'lucide-preact'
import type { PaymentReminder } from '../../backend/counterparties/payment-reminder'
import { showToast } from '../../core/messages'
import type { Outcome } from '../../core/outcome'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { ProgressRing } from '../overlays/progress-bar'
import { PrimaryButton } from './button'

interface Props {
  reminder: PaymentReminder
  /** Sends it, and comes back with nothing when another is on its way. */
  onTap: () => Promise<Outcome<unknown> | undefined>
}

/** Asks a buyer for his money, and is dead until that is answered. */
export const ReminderButton = ({ reminder, onTap }: Props) => {
  const isBusy = reminder.isBusy.value
  const remind = async () => {
    const outcome = await onTap()
    if (outcome?.status === 'done') showToast(getString('reminderSent'))
    else tellFailure(outcome, 'noInternetConnection')
  }
  return (
    <PrimaryButton
      id="payment_reminder"
      title={getString('payment_reminder')}
      icon={isBusy ? <ProgressRing class="size-5 border-2" /> : <AlarmClock size={20} class="shrink-0" />}
      isEnabled={reminder.isAllowed.value && !isBusy}
      onTap={remind}
    />
  )
}
