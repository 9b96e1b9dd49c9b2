import { AppPreferences } from '../../core/app-preferences'
import { checkKycStatus } from '../../navigation/kyc-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BaseScreen } from '../../ui/pages/base-screen'
import { LockedRewardPicture } from './pictures'
import { RedeemChoice, RedeemPage } from './redeem-page'

/** Rewards are paid out only after the KYC. */
export class RedeemBlockerScreen extends BaseScreen {
  override onScreenReady() {
    sendGlobalEvent('app_referral_redeem_kyc_screen', 'CLICK', { reason: 'no_kyc' })
  }

  override onResume() {
    if (AppPreferences.kycStatus) this.context?.close()
  }

  private readonly completeKyc = () => {
    sendGlobalEvent('app_referral_redeem_kyc_action', 'CLICK', { action: 'Yes' })
    sendGlobalEvent('app_kyc', 'CLICK', { screen: 'referral' })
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
