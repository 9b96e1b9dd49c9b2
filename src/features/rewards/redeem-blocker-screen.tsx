/*
 * Tells the trader that he can't redeem yet and offers him the KYC or the way back. While the page
 * is open it follows the shared profile and closes itself as soon as that says APPROVED, wherever
 * the change came from. Each answer is sent to analytics before it is acted on.
 */
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { checkKycStatus } from '../../navigation/kyc-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BaseScreen } from '../../ui/pages/base-screen'
import { LockedRewardPicture } from './pictures'
import { RedeemChoice, RedeemPage } from './redeem-page'

/** Rewards are paid out only after the KYC. Once that is known to be done, the page has nothing more to say. */
export class RedeemBlockerScreen extends BaseScreen {
  override componentDidMount() {
    super.componentDidMount()
    // Handing the subscription to untilGone ties it to the life of the screen. The profile may be
    // absent, and then the page stays open.
    this.untilGone(
      UserProfileSingleton.userData.subscribe((profile) => {
        if (profile?.kyc === 'APPROVED') this.context?.close()
      }),
    )
  }

  override onScreenReady() {
    sendGlobalEvent('app_referral_redeem_kyc_screen', 'CLICK', { reason: 'no_kyc' })
  }

  private readonly completeKyc = () => {
    sendGlobalEvent('app_referral_redeem_kyc_action', 'CLICK', { action: 'Yes' })
    sendGlobalEvent('app_kyc', 'CLICK', { screen: 'referral' })
    // The page isn't closed here: it remains until the profile says APPROVED or the trader leaves.
    void checkKycStatus('referral')
  }

  private readonly notNow = () => {
    sendGlobalEvent('app_referral_redeem_kyc_action', 'CLICK', { action: 'No' })
    this.performBack()
  }

  override getBody() {
    return (
      <RedeemPage picture={<LockedRewardPicture />} title={getString('canNotRedeemAmount')}>
        <p class="subTitle1_16ptRegular text-ink-soft">{getString('canNotRedeemMessage')}</p>
      </RedeemPage>
    )
  }

  override getBottomBar() {
    return (
      <RedeemChoice
        id="btnCompleteKyc"
        title={getString('complete_kyc')}
        onTap={this.completeKyc}
        onNotNow={this.notNow}
      />
    )
  }
}
