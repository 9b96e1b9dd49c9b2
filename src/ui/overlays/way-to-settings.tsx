import { type LucideIcon, Settings, SlidersHorizontal } from 'lucide-preact'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../buttons/button'
import { openDialog } from './open-overlay'

const step = 'flex items-center gap-3 rounded-full border border-line-strong px-4 py-3 body1_16ptRegular'

/**
 * No web app may open the phone's settings, so this shows the way to a permission: through the address bar, where
 * there is one. The icon stands for the permission, the message says what it is for.
 */
export function showWayToSettings(message: string, Icon: LucideIcon) {
  const isInstalled = matchMedia('(display-mode: standalone)').matches
  const dialog = openDialog(
    <div class="p-6">
      <h2 class="subTitle1_16ptMedium mb-4 text-center text-ink">{getString('gotoSettings')}</h2>
      <div role="img" aria-label={message} class="mb-6 flex flex-col gap-3">
        <div class={step}>
          <span class="rounded-full bg-green-soft p-1.5 text-green-dark ring-2 ring-green">
            {isInstalled ? <Settings size={20} /> : <SlidersHorizontal size={20} />}
          </span>
          {isInstalled ? 'Zorvi' : location.host}
        </div>
        <div class={step}>
          <Icon size={20} class="text-ink-soft" />
          <span class="ml-auto flex w-11 justify-end rounded-full bg-green p-0.5">
            <span class="size-5 rounded-full bg-white" />
          </span>
        </div>
      </div>
      <PrimaryButton title={getString('done')} onTap={() => dialog.close()} />
    </div>,
  )
  return dialog.closed
}
