import { Component } from 'preact'
import { AppPreferences } from '../../core/app-preferences'
import { type EventMap, sendGlobalEvent } from '../../platform/analytics'
import { launchPhoneIntent, launchURL } from '../../platform/launchers'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../buttons/button'
import { HelpCall } from '../pictures/help-call'
import { DialogCard } from './dialog-card'
import { openDialog } from './open-overlay'

interface Props {
  /** The screen on which help was asked for, as events name it. */
  screen: string
  /** What else the events tell. */
  eventMap?: EventMap
  close: () => void
}

class PhoneDialog extends Component<Props> {
  override componentDidMount() {
    const { screen, eventMap } = this.props
    sendGlobalEvent('app_help_popup', 'PAGE_LOAD', { screen, ...eventMap })
  }

  private leave(action: string, details: EventMap = {}) {
    const { screen, eventMap, close } = this.props
    sendGlobalEvent('app_help_popup_action', 'CLICK', { screen, action, ...details, ...eventMap })
    close()
  }

  private readonly openWhatsApp = () => {
    if (tellIfOffline()) return
    this.leave('whatsapp')
    launchURL(AppPreferences.whatsAppLink)
  }

  private readonly call = () => {
    const { helpNumber } = AppPreferences
    this.leave('call', { helpline_no: helpNumber })
    launchPhoneIntent(helpNumber)
  }

  private readonly notNow = () => this.leave('no')

  override render() {
    return (
      <DialogCard class="flex flex-col items-center gap-4 px-4 pt-8 pb-4">
        <HelpCall size={160} />
        <p class="subTitle1_16ptRegular mt-2 px-2 text-center text-ink">{getString('wantToConnectWithZorvi')}</p>
        {AppPreferences.whatsAppLink && (
          <PrimaryButton id="connectOnWhatsApp" title={getString('connectOnWhatsApp')} onTap={this.openWhatsApp} />
        )}
        <SecondaryButton id="callNow" title={getString('callNow')} onTap={this.call} />
        <SecondaryButton id="not_now" class="text-ink-soft" title={getString('not_now')} onTap={this.notNow} />
      </DialogCard>
    )
  }
}

/** Offers to reach customer care on WhatsApp or by phone. */
export function openPhoneDialog(screen: string, eventMap: EventMap = {}) {
  const dialog = openDialog(<PhoneDialog screen={screen} eventMap={eventMap} close={() => dialog.close()} />)
}
