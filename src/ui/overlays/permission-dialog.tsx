import { Mic } from 'lucide-preact'
import { askForMicrophone } from '../../platform/permissions'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { openDialog } from './open-overlay'
import { showWayToSettings } from './way-to-settings'

interface Props {
  /** Why the app needs the permission that was refused for good. */
  message: string
  onSettings: () => void
  onLater: () => void
}

const action = 'block w-full py-2.5 text-left subTitle1_16ptRegular'

const PermissionDialog = ({ message, onSettings, onLater }: Props) => (
  <div class="p-6">
    <p class="mb-4 body1_16ptRegular">{message}</p>
    <Pressable id="gotoSettings" class={`${action} text-green-dark`} onTap={onSettings}>
      {getString('gotoSettings')}
    </Pressable>
    <Pressable id="givePermissionLater" class={action} onTap={onLater}>
      {getString('givePermissionLater')}
    </Pressable>
  </div>
)

/** Explains a permission that the browser no longer asks for, and shows the way to allow it. */
async function explainPermission(message: string) {
  const dialog = openDialog<boolean>(
    <PermissionDialog message={message} onSettings={() => dialog.close(true)} onLater={() => dialog.close(false)} />,
  )
  if (await dialog.closed) void showWayToSettings(message, Mic)
}

/** Whether the trader lets the app listen. Once he has refused it for good, the message explains what for. */
export async function checkMicrophone(message: string): Promise<boolean> {
  const answer = await askForMicrophone()
  if (answer === 'deniedForGood') await explainPermission(message)
  return answer === 'granted'
}
