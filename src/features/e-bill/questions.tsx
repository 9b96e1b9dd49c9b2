import { fill } from '../../texts/fill'
import { getString, type TextKey } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { DialogCard } from '../../ui/overlays/dialog-card'
import { openDialog } from '../../ui/overlays/open-overlay'
import { askGenericDialog } from '../../ui/overlays/question-dialog'

interface Question {
  title: TextKey
  description?: string
  primary: TextKey
  secondary: TextKey
}

/** True for the first answer, false for the second, nothing when it was closed without one. */
function ask({ title, description, primary, secondary }: Question) {
  const dialog = openDialog<boolean>(
    <DialogCard>
      <h2 class="h4_20ptMedium text-ink">{getString(title)}</h2>
      {description && <p class="body2_14ptRegular mt-2 text-ink-soft">{description}</p>}
      <div class="mt-6 flex flex-col gap-4">
        <PrimaryButton id={primary} title={getString(primary)} onTap={() => dialog.close(true)} />
        <SecondaryButton id={secondary} title={getString(secondary)} onTap={() => dialog.close(false)} />
      </div>
    </DialogCard>,
  )
  return dialog.closed
}

/** A lot is only half filled in: true to complete it, false to go on without it. */
export const askAboutHalfLot = () =>
  ask({
    title: 'are_you_sure',
    description: getString('Lot_detail_missing'),
    primary: 'add_lot',
    secondary: 'discard_and_confirm',
  })

/** The commodity is to change: true to delete the lots of the former one, false to keep them. */
export const askAboutLots = (count: number, commodityName: string) =>
  ask({
    title: 'change_commodity_header',
    description: fill(
      getString(count === 1 ? 'change_commodity_description1' : 'change_commodity_description'),
      count,
      `"${commodityName}"`,
    ),
    primary: 'change_commodity_primary_cta',
    secondary: 'change_commodity_secondary_cta',
  })

/** True to drop the bill. */
export const askToDiscardBill = () =>
  ask({
    title: 'ezorvi_module_back',
    description: getString('ezorvi_module_back_description'),
    primary: 'ezorvi_module_back_primary_cta',
    secondary: 'ezorvi_module_back_secondary_cta',
  })

/** The order of a bill may exist: true to find out, false to leave it to his list of orders. */
export const askAboutDoubt = () => ask({ title: 'orderMayBeSaved', primary: 'try_again', secondary: 'goBack' })

/** True to begin a bill of the other kind. */
export const askToChangeKind = () =>
  ask({
    title: 'change_zorvi_type',
    description: getString('delete_current_ezorvi'),
    primary: 'change',
    secondary: 'not_now',
  })

export const askToDeleteLot = () =>
  askGenericDialog({
    title: getString('edit_lot_header'),
    description: getString('edit_lot_description'),
    negativeText: getString('not_now'),
    positiveText: getString('yes'),
  })
