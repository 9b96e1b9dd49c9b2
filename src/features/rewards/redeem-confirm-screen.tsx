/*
 * Asks the trader to confirm a payout, and carries it out through a RedeemController that lives as
 * long as the screen. The controller is prepared once the screen is ready and left when it is
 * unmounted. Its notice and its list of earlier payouts appear in strips at the top, while the
 * outcome of a tap decides whether the screen closes.
 */
import { showToast } from '../../core/messages'
import { getFormattedAmount } from '../../core/money'
import type { RedeemConfirmProps } from '../../navigation/referral-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellRefusal } from '../../texts/failure-reason'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { CreationStrip, NoticeStrip } from '../../ui/cards/creation-strip'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { AccountFacts } from './account-facts'
import { PayoutPicture } from './pictures'
import { RedeemController } from './redeem-controller'
import { RedeemChoice, RedeemPage } from './redeem-page'

/**
 * Maps each state of the controller's notice to the key of its text. An unsure payout has its own
 * wording, because calling it failed could be untrue.
 */
const notices = {
  failed: 'rewardNotPaidOut',
  unsure: 'rewardMayBePaidOut',
  created: 'credited',
} as const

/** How much goes to which account, and the one tap that pays it out. */
export class RedeemConfirmScreen extends BaseScreen<RedeemConfirmProps> {
  /**
   * Amount and account are handed over once, when the screen is created. Later changes of the
   * props wouldn't reach the controller.
   */
  private readonly controller = new RedeemController(this.props.amount, this.props.account)

  override onScreenReady() {
    sendGlobalEvent('app_referral_redeem_confirm_screen', 'PAGE_LOAD')
    void this.controller.prepare()
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.leave()
  }

  private readonly redeem = async () => {
    sendGlobalEvent('app_referral_redeem_confirm_action', 'CLICK', { action: 'yes' })
    const outcome = await changeWithLoader(this.controller.redeem())
    // Submission is counted only when the back end gave a clear answer, yes or no. A failed or
    // unsure attempt, or no outcome at all, sends only the first event.
    if (outcome?.status === 'done' || outcome?.status === 'refused')
      sendGlobalEvent('app_referral_redeem_confirm_submit', 'CLICK')
    if (outcome?.status !== 'done') return tellRefusal(outcome)
    // Reached only after "done", so true is never passed on for a payout that is refused or in
    // doubt.
    this.context?.close(true)
    // The strip with this text goes away with the screen, so the trader gets it as a toast as
    // well.
    if (this.earlierPayouts) showToast(this.earlierPayouts)
  }

  /** What he learns only now; "" for nothing. */
  private get earlierPayouts() {
    const say = (amount: number) =>
      fill(getString('rewardPaidOutEarlier'), this.props.currency, getFormattedAmount(amount))
    // Amounts of 100 and 50 give two sentences with a space between them. An empty list gives "",
    // which is falsy and suppresses both strip and toast.
    return this.controller.earlierAmounts.value.map(say).join(' ')
  }

  private readonly notNow = () => {
    sendGlobalEvent('app_referral_redeem_confirm_action', 'CLICK', { action: 'no' })
    this.performBack()
  }

  override getToolBar() {
    return (
      <>
        {this.earlierPayouts && <NoticeStrip kind="created" text={this.earlierPayouts} id="earlier_redemption" />}
        <CreationStrip notice={this.controller.notice.value} texts={notices} id="redemption_state" />
      </>
    )
  }

  override getBody() {
    const { currency, amount, account } = this.props
    return (
      <RedeemPage
        picture={<PayoutPicture />}
        title={fill(getString('confirmRedeem'), currency, getFormattedAmount(amount))}
      >
        <p class="subTitle1_16ptRegular text-ink-soft">{getString('amountWillBeTransfer')}</p>
        <AccountFacts
          holderName={account.bankAccountHolderName}
          accountNumber={account.bankAccountNumber}
          ifscCode={account.bankIfscCode}
        />
      </RedeemPage>
    )
  }

  override getBottomBar() {
    return (
      <RedeemChoice
        id="btnRedeemAmount"
        title={getString('redeem_amount')}
        isBinding
        onTap={this.redeem}
        onNotNow={this.notNow}
      />
    )
  }
}
