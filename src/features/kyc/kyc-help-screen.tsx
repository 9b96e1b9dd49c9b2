import type { ComponentChildren } from 'preact'
import { checkKycStatus } from '../../navigation/kyc-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { type TimelineType, TimelineView } from '../../ui/lists/timeline-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { CreditPicture } from '../../ui/pictures/credit-picture'

const papers = ['textKycDocumentAadhar', 'textKycDocumentPan', 'textKycDocumentBusiness'] as const

const FirstStep = () => (
  <>
    {getString('textCompleteYourKyc')}
    <span class="body2_14ptRegular mt-2 block text-ink-soft">{getString('textRequireDocuments')}</span>
    <span class="body2_14ptRegular mt-2 mb-4 block text-ink-soft">
      {papers.map((paper) => (
        <span key={paper} class="block">
          {getString(paper)}
        </span>
      ))}
    </span>
  </>
)

interface StepProps {
  type: TimelineType
  number: number
  heading: string
  text: ComponentChildren
}

const Step = ({ type, number, heading, text }: StepProps) => (
  <TimelineView
    type={type}
    lineColor="bg-blue"
    icon={
      <span class="subTitle1_16ptBold flex size-10 items-center justify-center rounded-full bg-blue-dark text-white">
        {number}
      </span>
    }
    header={heading}
    text={text}
  />
)

/** How a trader gets the credit line: it begins with his KYC. */
export class KycHelpScreen extends BaseScreen {
  override onScreenReady() {
    sendGlobalEvent('app_get_credit_popup', 'PAGE_LOAD')
  }

  override backPressedForTracking() {
    sendGlobalEvent('app_get_credit_popup_close', 'CLICK')
  }

  private readonly startKyc = () => {
    sendGlobalEvent('app_help_popup_action', 'CLICK', { screen: 'home_credit' })
    void checkKycStatus('profile')
  }

  override getToolBar() {
    return <ToolBar title={getString('zorviCredit')} onBack={this.performBack} />
  }

  override getBody() {
    return (
      // biome-ignore lint/a11y/noNoninteractiveTabindex: without it a keyboard can't scroll what holds no button.
      <div class="pb-8" tabIndex={0}>
        <div class="flex justify-center bg-green-soft py-4">
          <CreditPicture />
        </div>
        <h2 class="h4_20ptBold my-6 text-balance px-4 text-center text-ink">{getString('textKycSteps')}</h2>
        <Step type="TOP" number={1} heading={getString('kycSteps1')} text={<FirstStep />} />
        <Step type="CENTER" number={2} heading={getString('kycSteps2')} text={getString('txtStep2Details')} />
        <Step
          type="BOTTOM"
          number={3}
          heading={getString('kycSteps3')}
          text={fill(getString('payByCreditStep'), getString('payOnline'), getString('zorviCredit'))}
        />
      </div>
    )
  }

  override getBottomBar() {
    return <BottomButton title={getString('btnActivateZorviCredit')} onTap={this.startKyc} />
  }
}
