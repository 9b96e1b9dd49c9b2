import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../buttons/button'
import { DialogCard } from './dialog-card'
import { openDialog } from './open-overlay'

interface Props {
  title: string
  description: string
  negativeText: string
  positiveText: string
}

/** Asks one question with two answers: true for the positive, false for the other, nothing when it was closed. */
export function askGenericDialog({ title, description, negativeText, positiveText }: Props) {
  const dialog = openDialog<boolean>(
    <DialogCard>
      <h2 class="h4_20ptMedium text-ink">{title}</h2>
      <p class="body2_14ptRegular mt-2 mb-6 text-ink-soft">{description}</p>
      <div class="flex flex-wrap justify-end gap-x-4 gap-y-2">
        <SecondaryButton size="medium" class="text-ink" title={negativeText} onTap={() => dialog.close(false)} />
        <PrimaryButton size="medium" title={positiveText} onTap={() => dialog.close(true)} />
      </div>
    </DialogCard>,
  )
  return dialog.closed
}

/** Before a new role is saved: other features will be shown. */
export const askRoleChange = () =>
  askGenericDialog({
    title: getString('yourRole2'),
    description: getString('yourRole1'),
    negativeText: getString('not_now'),
    positiveText: getString('change'),
  })

/** Before something else takes the place of what he has filled in. */
export const askToLeavePage = () =>
  askGenericDialog({
    title: getString('leavePage'),
    description: getString('leavePageDescription'),
    negativeText: getString('no'),
    positiveText: getString('yes'),
  })
