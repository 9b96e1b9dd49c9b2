import { Mic, Settings, SlidersHorizontal } from 'lucide-preact'
import { type Permission, requestSinglePermission } from '../platform/permissions'
import { getString } from '../texts/localization'
import { ButtonPrimary } from './button'
import { CustomInkWell } from './custom-ink-well'
import { openDialog } from './open-overlay'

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
    <CustomInkWell id="gotoSettings" class={`${action} text-green-dark`} onTap={onSettings}>
      {getString('gotoSettings')}
    </CustomInkWell>
    <CustomInkWell id="givePermissionLater" class={action} onTap={onLater}>
      {getString('givePermissionLater')}
    </CustomInkWell>
  </div>
)

const step = 'flex items-center gap-3 rounded-full border border-line-strong px-4 py-3 body1_16ptRegular'

/** No web app may open the phone's settings, so this shows the way there: through the address bar, where there is one. */
const WayToSettings = ({ message, onDone }: { message: string; onDone: () => void }) => {
  const isInstalled = matchMedia('(display-mode: standalone)').matches
  return (
    <div class="p-6">
      <div role="img" aria-label={message} class="mb-6 flex flex-col gap-3">
        <div class={step}>
          <span class="rounded-full bg-green-soft p-1.5 text-green-dark ring-2 ring-green">
            {isInstalled ? <Settings size={20} /> : <SlidersHorizontal size={20} />}
          </span>
          {isInstalled ? 'Zorvi' : location.host}
        </div>
        <div class={step}>
          <Mic size={20} class="text-ink-soft" />
          <span class="ml-auto flex w-11 justify-end rounded-full bg-green p-0.5">
            <span class="size-5 rounded-full bg-white" />
          </span>
        </div>
      </div>
      <ButtonPrimary title={getString('done')} onTap={onDone} />
    </div>
  )
}

/** Explains a permission that the browser no longer asks for, and shows the way to allow it. */
export async function explainPermission(message: string) {
  const dialog = openDialog<boolean>(
    <PermissionDialog message={message} onSettings={() => dialog.close(true)} onLater={() => dialog.close(false)} />,
  )
  if (!(await dialog.closed)) return
  const way = openDialog(<WayToSettings message={message} onDone={() => way.close()} />)
}

/** Whether the trader allows it. One that he has refused for good is explained with the message. */
export async function checkPermissionEnable(permission: Permission, message: string): Promise<boolean> {
  const answer = await requestSinglePermission(permission)
  if (answer === 'deniedForGood') await explainPermission(message)
  return answer === 'granted'
}
