import { getString } from '../../texts/localization'
import { PrimaryButton, TextButton } from '../buttons/button'
import { DialogCard } from './dialog-card'
import { openDialog } from './open-overlay'

/** Asks for the place when the permission was refused; true when the trader wants to share it after all. */
export function askForLocation() {
  const dialog = openDialog<boolean>(
    <DialogCard class="flex flex-col items-center gap-4 px-4 pt-14 pb-4">
      <p class="subTitle1_16ptBold px-2 text-center text-ink" data-testid="tvShareLoc">
        {getString('textShareLocation')}
      </p>
      <PrimaryButton id="btnShareLoc" title={getString('btnShareLocation')} onTap={() => dialog.close(true)} />
      <TextButton id="noShareLoc" title={getString('btnDontShareLocation')} onTap={() => dialog.close(false)} />
    </DialogCard>,
  )
  return dialog.closed
}
