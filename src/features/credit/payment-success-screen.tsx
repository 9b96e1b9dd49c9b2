import { showFeedbackDialog } from '../../navigation/feedback-intents'
import { getWayTo, goToTab } from '../../navigation/home-intents'
import { pageStack } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { BaseScreen } from '../../ui/pages/base-screen'
import { PaidPicture } from './pictures'

/** Credit was paid back. Back leads to the credit line, the button home. */
export class PaymentSuccessScreen extends BaseScreen {
  override onScreenReady() {
    void showFeedbackDialog('CREDIT_PAYBACK', 'payback credit')
  }

  /** Whoever keeps the order that he had begun goes on with it. */
  private readonly goHome = async () => {
    if ((await goToTab('home')) === false) pageStack.remove(getWayTo(this.context))
  }

  override getBody() {
    return (
      <div class="flex flex-col items-center gap-4 px-4 pt-12 pb-4 text-center">
        <PaidPicture />
        <h1 class="h3_24ptBold text-balance text-ink">{getString('payback_credit_payment_successful')}</h1>
        <p class="subTitle1_16ptRegular text-ink-soft">{getString('payback_credit_payment_successful_text')}</p>
      </div>
    )
  }

  override getBottomBar() {
    return <BottomButton id="btnGoHome" title={getString('goToHomePage')} onTap={this.goHome} />
  }
}
