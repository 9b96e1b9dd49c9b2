import { launchURL, whoOpens } from '../../platform/launchers'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../buttons/button'
import { DialogCard } from './dialog-card'
import { openDialog } from './open-overlay'

/** The site, the number or the app to which an address leads. */
function nameTarget(address: string) {
  const { protocol, host, pathname } = new URL(address, location.href)
  return whoOpens(address) === 'browser' ? host : pathname.replace(/^\/+/, '') || protocol.slice(0, -1)
}

/** The way out of the app where the trader hasn't just tapped: browsers let him go only with a tap. */
export function openLaunchDialog(address: string) {
  const dialog = openDialog(
    <DialogCard>
      <h2 class="subTitle1_16ptMedium mb-6 text-center wrap-anywhere text-ink">{nameTarget(address)}</h2>
      <PrimaryButton
        id="launch"
        title={getString('continue')}
        onTap={() => {
          launchURL(address)
          dialog.close()
        }}
      />
    </DialogCard>,
  )
}
