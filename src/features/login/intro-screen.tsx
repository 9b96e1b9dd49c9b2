/*
 * Shows the introduction slides and starts the sign-in from the button below them. The slides come
 * from a shared load state, with a skeleton handed over for the wait. The screen keeps the index
 * of the current slide just to name it in the event of a tap, and leaves the choice of the sign-in
 * method to its controller.
 */
import { introduction } from '../../backend/translations'
import { pageStack } from '../../navigation/page-stack'
import { openFirstScreen, prefetchFirstScreen } from '../../navigation/start-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ZorviMark } from '../../ui/pictures/zorvi-mark'
import { Shimmer } from '../../ui/skeletons/shimmer'
import { IntroCarousel } from './intro-carousel'
import { IntroController } from './intro-controller'

const IntroShimmer = () => (
  <div class="flex flex-col items-center gap-6 p-4">
    <Shimmer class="aspect-square w-3/4 rounded-lg" />
    <Shimmer class="h-6 w-2/3 rounded-full" />
  </div>
)

/** Introduces the app to somebody new, and leads to the sign-in. */
export class IntroScreen extends BaseScreen {
  /**
   * The function is called anew at each question, so the controller notices that the screen was
   * left while it was waiting. Without a context the answer is false.
   */
  private readonly controller = new IntroController(() => this.context?.isInFront === true)
  private page = 0

  override onScreenReady() {
    sendGlobalEvent('app_onboarding_screen', 'PAGE_LOAD')
    prefetchFirstScreen('login')
  }

  /** Without a page below, the way back leads to the choice of the language. */
  private readonly onBack = () => {
    // Alone on the stack this page makes a length of 1, so there is nothing to go back to.
    if (pageStack.pages.peek().length > 1) this.performBack()
    else openFirstScreen('language')
  }

  /**
   * The carousel reports an index that starts at 0; the login event adds 1, so the first slide is
   * sent as "screen 1".
   */
  private readonly onPage = (index: number) => {
    this.page = index
  }

  private readonly login = () => {
    sendGlobalEvent('app_onboarding_login', 'CLICK', { screen: `screen ${this.page + 1}` })
    // Not awaited: the controller drops a further tap while it is still deciding about the first.
    void this.controller.decideLoginMethod()
  }

  override getToolBar() {
    const logo = (
      <span role="img" aria-label="Zorvi" class="flex justify-center pr-13">
        <ZorviMark size={36} color="white" />
      </span>
    )
    return <ToolBar title={logo} onBack={this.onBack} />
  }

  override getBody() {
    return (
      <LoadStateView source={introduction} skeleton={<IntroShimmer />}>
        {(slides) => <IntroCarousel slides={slides} onPage={this.onPage} />}
      </LoadStateView>
    )
  }

  override getBottomBar() {
    return <BottomButton id="btnIntro" hasShadow={false} title={getString('loginText')} onTap={this.login} />
  }
}
