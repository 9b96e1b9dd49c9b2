import { signal } from '@preact/signals'
import type { ComponentChildren } from 'preact'
import { showToast } from '../../core/messages'
import { Submit } from '../../core/once/submit'
import { type OnboardingStepName, openStep } from '../../navigation/onboarding-intents'
import { pageStack } from '../../navigation/page-stack'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { OnboardingBar } from '../../ui/pages/onboarding-bar'
import { OnboardingController } from './onboarding-controller'
import { getArrivedPhoto } from './profile-photos'

/** The base of every step: its bar, its button, and the way in which it is saved. */
export abstract class OnboardingStep<Props = object> extends BaseScreen<Props> {
  /** As the events name it. */
  protected abstract readonly screen: string
  protected readonly isScrolled = signal(false)

  protected get user() {
    return OnboardingController.userData.value
  }

  abstract getStep(): ComponentChildren

  /** Gives the trader as the back end has him now. When that fails, he is told why, and can try again. */
  protected readonly save = new Submit(async () => {
    const profileImage = getArrivedPhoto()
    if (profileImage) OnboardingController.edit({ profileImage })
    const outcome = await changeWithLoader(OnboardingController.addOrUpdateUserDetails())
    switch (outcome.status) {
      case 'done':
        return outcome.value
      case 'ended':
        return undefined
      default:
        return void showToast(getFailureReason(outcome))
    }
  })

  /** To the page below. A step with which the app has started has none: the one before takes its place. */
  protected goBackTo(before: OnboardingStepName) {
    if (pageStack.pages.peek().length > 1) this.context?.close()
    else openStep(before, 'openAlone')
  }

  private readonly onScroll = ({ currentTarget }: { currentTarget: HTMLElement }) => {
    this.isScrolled.value = currentTarget.scrollTop > 0
  }

  override getToolBar(): ComponentChildren {
    return <OnboardingBar screen={this.screen} onBack={this.performBack} hasShadow={this.isScrolled.value} />
  }

  override getBody() {
    return (
      <div class="h-full overflow-x-hidden overflow-y-auto overscroll-contain" onScroll={this.onScroll}>
        {this.getStep()}
      </div>
    )
  }

  protected continueButton(onTap: () => unknown, isEnabled = true, title = getString('continue')) {
    return <BottomButton id="btnContinue" title={title} isEnabled={isEnabled} onTap={onTap} />
  }
}
