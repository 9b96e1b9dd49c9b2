import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../buttons/button'
import { openDialog } from './open-overlay'

/** Tells what has become of an amount. A stray tap doesn't take it away: `closed` gives true once he has said that he knows. */
export function openNotice(amount: Parameters<typeof getFormattedAmountWithRupeeSymbol>[0], text: string) {
  const dialog = openDialog<true>(
    <div class="p-6">
      <h2 class="h4_20ptMedium text-ink">{getFormattedAmountWithRupeeSymbol(amount)}</h2>
      <p class="body2_14ptRegular mt-2 mb-6 text-ink-soft">{text}</p>
      <PrimaryButton id="got_it" title={getString('got_it')} onTap={() => dialog.close(true)} />
    </div>,
    { closesOnTapOutside: false },
  )
  return dialog
}
