/*
 * Closes the KYC flow with a success page. Once the screen is ready it reports the submission and
 * asks for feedback; its button reports the tap and then closes the screen.
 */
import { showFeedbackDialog } from '../../navigation/feedback-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { RoundButton } from '../../ui/buttons/button'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { DoneSign } from './signs'

/** All documents have been received. It leads back to the status of the KYC. */
export class KycSubmittedScreen extends BaseScreen {
  override onScreenReady() {
    sendGlobalEvent('app_kyc_details_submit', 'BACKEND')
    showFeedbackDialog('KYC_DONE', 'kyc')
  }

  /**
   * Kept as an arrow function because the button receives it bare, and `this` has to stay the
   * screen. Without a context the event still goes out and the close is skipped.
   */
  private readonly checkStatus = () => {
    sendGlobalEvent('app_kyc_details_check_status', 'CLICK')
    this.context?.close()
  }

  override getToolBar() {
    return <ToolBar title={getString('kyc')} onBack={this.performBack} />
  }

  override getBody() {
    return (
      <div class="flex min-h-full flex-col items-center justify-center gap-4 p-8 text-center">
        <DoneSign />
        <h2 class="h4_20ptBold text-ink">{getString('success')}</h2>
        <p class="subTitle1_16ptRegular text-ink-soft">{getString('kyc_details_received')}</p>
        <RoundButton id="btnCheckStatus" title={getString('check_status').toUpperCase()} onTap={this.checkStatus} />
      </div>
    )
  }
}
