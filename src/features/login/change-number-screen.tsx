/*
 * Explains what a change of number involves before it begins, and offers a call to customer care.
 * Going on opens the page for the new number, and its result travels back through this screen to
 * whoever opened it.
 */
import { IdCard, Phone, Signal } from 'lucide-preact'
import { openScreen } from '../../navigation/open-screen'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { NewNumberScreen } from './new-number-screen'
import { Note } from './note'

/** What it means to move an account to another number. Closes with true once it has moved. */
export class ChangeNumberScreen extends BaseScreen {
  override onScreenReady() {
    sendGlobalEvent('app_profile_edit_mobile_screen', 'PAGE_LOAD')
  }

  /**
   * Waits until the next screen is closed. Only a result of true closes this one as well; after
   * simply going back from there the result is falsy, and this page stays so that he can start
   * again.
   */
  private readonly goOn = async () => {
    sendGlobalEvent('app_profile_edit_mobile_next', 'CLICK')
    if (await openScreen<true>(async () => NewNumberScreen, {}).closed) this.context?.close(true)
  }

  /**
   * The sheet is opened without waiting for it, as nothing here depends on how it ends.
   */
  private readonly callCustomerCare = () => {
    sendGlobalEvent('app_help', 'CLICK', { screen: 'profile_edit_mobile' })
    void openManagedClientCallSheet({ message: getString('contactZorviCustomerCareMsg'), helpScreen: 'profile' })
  }

  override getToolBar() {
    return <ToolBar title={getString('change_number')} onBack={this.performBack} />
  }

  override getBody() {
    return (
      <>
        <Note icon={Signal}>{getString('plsCheckMobileNetworkMsg')}</Note>
        <Note icon={IdCard}>{getString('plsCheckMobileNetworkMsg2')}</Note>
      </>
    )
  }

  /**
   * The bottom padding is at least 16px and grows with the safe area, which keeps the buttons
   * clear of a phone's home indicator.
   */
  override getBottomBar() {
    return (
      <div class="flex flex-col gap-3 p-4 pb-[max(16px,env(safe-area-inset-bottom))]">
        <PrimaryButton id="btnNext" title={getString('nextButtonText')} onTap={this.goOn} />
        <SecondaryButton
          id="btnContactZorvi"
          title={getString('txtContactForInfo')}
          icon={<Phone size={20} strokeWidth={1.5} />}
          onTap={this.callCustomerCare}
        />
      </div>
    )
  }
}
