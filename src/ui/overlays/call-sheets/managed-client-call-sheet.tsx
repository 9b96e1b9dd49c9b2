/*
 * Offers a trader customer care by message or by phone, or lets him put it off. The same sheet
 * serves two occasions, told apart by `helpScreen`: with it the trader has asked for help, without
 * it something he wanted goes through customer care. That choice decides the names and the fields
 * of the analytics events. Each button goes through `act`, which reports the choice, closes the
 * sheet and only then leaves for the other app.
 */
import { MessageCircle, Phone } from 'lucide-preact'
import { AppPreferences } from '../../../core/app-preferences'
import { sendGlobalEvent } from '../../../platform/analytics'
import { launchPhoneIntent, launchURL } from '../../../platform/launchers'
import { getString } from '../../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../buttons/button'
import { HelpCall } from '../../pictures/help-call'
import { BaseSheet } from '../base-sheet'
import { openSheet } from '../open-overlay'
import { CallSheetBody } from './call-sheet-body'

interface Props {
  /** What customer care is asked for; without it, that the account is managed. */
  message?: string
  /** The trader has asked for help, on the screen of this name. */
  helpScreen?: string
  /** The post on which a managed client wanted to order. */
  postId?: string
}

type Action = 'whatsapp' | 'call' | 'not_now'

/** Leads a trader to customer care, by message or call. */
class ManagedClientCallBottomSheet extends BaseSheet<Props> {
  /**
   * On a help screen the stored preference says whether he is a managed client. Elsewhere the
   * absence of `message` says it: opened with no props the sheet reports "yes", opened with a
   * message of its own it reports "no".
   */
  private get facts() {
    const { helpScreen, message } = this.props
    const isManagedClient = helpScreen === undefined ? message === undefined : AppPreferences.isManagedClient
    return {
      managed_client: isManagedClient ? 'yes' : 'no',
      role: AppPreferences.userRole,
      ...(helpScreen && { screen: helpScreen }),
    }
  }

  override sendLoadEvent() {
    const isHelp = this.props.helpScreen !== undefined
    sendGlobalEvent(isHelp ? 'app_help_popup' : 'app_counterparty_call_popup', 'PAGE_LOAD', this.facts)
  }

  /**
   * The help event calls a refusal "no" where the other keeps "not_now", and it names the helpline
   * only when the trader chose to call. A change to `Action` has to keep both sets of values in
   * mind.
   */
  private sendActionEvent(action: Action) {
    const { helpScreen, postId } = this.props
    if (helpScreen === undefined)
      sendGlobalEvent('app_counterparty_call_popup_submit', 'CLICK', {
        ...this.facts,
        action,
        ...(postId && { post_id: postId }),
      })
    else
      sendGlobalEvent('app_help_popup_action', 'CLICK', {
        ...this.facts,
        action: action === 'not_now' ? 'no' : action,
        ...(action === 'call' && { helpline_no: AppPreferences.helpNumber }),
      })
  }

  /**
   * Returns the handler rather than acting, so it can be called while the buttons are drawn. "Not
   * now" passes no `work`, and the sheet then just closes.
   */
  private act(action: Action, work?: () => unknown) {
    return () => {
      this.sendActionEvent(action)
      this.context?.close()
      work?.()
    }
  }

  override getHeaderDecoration() {
    return 'mb-4 bg-ground'
  }

  /**
   * Without a WhatsApp link its button is left out, and calling is the only way offered to reach
   * customer care.
   */
  override getBody() {
    const { helpNumber, whatsAppLink } = AppPreferences
    const message = this.props.message ?? getString('call_MQ_UserThroughPhoneDialer')
    return (
      <CallSheetBody picture={<HelpCall size={96} />} message={<p class="body2_14ptRegular">{message}</p>}>
        {whatsAppLink && (
          <PrimaryButton
            id="ivCallHelp"
            title={getString('help_cta_whatsapp')}
            icon={<MessageCircle size={20} strokeWidth={1.5} />}
            onTap={this.act('whatsapp', () => launchURL(whatsAppLink))}
          />
        )}
        <SecondaryButton
          id="btn_call_now"
          title={getString('callNow')}
          icon={<Phone size={20} strokeWidth={1.5} />}
          onTap={this.act('call', () => launchPhoneIntent(helpNumber))}
        />
        <SecondaryButton
          id="btn_not_now"
          title={getString('not_now')}
          class="border border-line-strong text-ink-soft"
          onTap={this.act('not_now')}
        />
      </CallSheetBody>
    )
  }
}

export const openManagedClientCallSheet = (props: Props = {}) =>
  openSheet<void>(<ManagedClientCallBottomSheet {...props} />).closed
