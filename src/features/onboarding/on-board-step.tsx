import { signal } from '@preact/signals'
import type { ComponentChildren } from 'preact'
import { showToast } from '../../core/messages'
import { Submit } from '../../core/submit'
import { type OnBoardStepName, openStep } from '../../navigation/onboarding-intents'
import { pageStack } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { BaseState } from '../../ui/base-state'
import { ButtonPrimaryGrid } from '../../ui/button'
import { withLoader } from '../../ui/loader'
import { OnBoardAppBarWidget } from '../../ui/on-board-app-bar-widget'
import { OnBoardUserViewModel } from './on-board-user-view-model'

/** The base of every step: its bar, its button, and the way in which it is saved. */
export abstract class OnBoardStep<Props = object> extends BaseState<Props> {
  /** As the events name it. */
  protected abstract readonly screen: string
  protected readonly isScrolled = signal(false)

  protected get user() {
    return OnBoardUserViewModel.userData.value
  }

  abstract getStep(): ComponentChildren

  /** Gives the trader as the back end has him now. When that fails, he is told why, and can try again. */
  protected readonly save = new Submit(async () => {
    const outcome = await withLoader(OnBoardUserViewModel.addOrUpdateUserDetails())
    switch (outcome.status) {
      case 'done':
        return outcome.value
      case 'offline':
        return void showToast(getString('noInternetMessage'))
      case 'refused':
        return void showToast(outcome.message || getString('somethingWentWrong'))
      case 'failed':
      case 'unanswered':
        return void showToast(getString('someWentWrong'))
      case 'ended':
        return undefined
    }
  })

  /** To the page below. A step with which the app has started has none: the one before takes its place. */
  protected goBackTo(before: OnBoardStepName) {
    if (pageStack.pages.peek().length > 1) this.context?.close()
    else openStep(before, 'openAlone')
  }

  private readonly onScroll = ({ currentTarget }: { currentTarget: HTMLElement }) => {
    this.isScrolled.value = currentTarget.scrollTop > 0
  }

  override getToolBar(): ComponentChildren {
    return <OnBoardAppBarWidget screen={this.screen} onBack={this.performBack} hasShadow={this.isScrolled.value} />
  }

  override getBuildWidget() {
    return (
      <div class="h-full overflow-x-hidden overflow-y-auto overscroll-contain" onScroll={this.onScroll}>
        {this.getStep()}
      </div>
    )
  }

  protected continueButton(onTap: () => unknown, isEnabled = true, title = getString('continue')) {
    return <ButtonPrimaryGrid id="btnContinue" title={title.toUpperCase()} isEnabled={isEnabled} onTap={onTap} />
  }
}
