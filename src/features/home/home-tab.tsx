import { computed } from '@preact/signals'
import { CircleUserRound, Phone } from 'lucide-preact'
import { prefetchEverydayScreens } from '../../navigation/everyday-screens'
import type { HomeTabProps } from '../../navigation/home-intents'
import { viewProfileIntent } from '../../navigation/profile-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { currentLanguage, getString } from '../../texts/localization'
import { TextButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { openPhoneDialog } from '../../ui/overlays/phone-dialog'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ZorviMark } from '../../ui/pictures/zorvi-mark'
import { HomeShimmer } from '../../ui/skeletons/home-shimmer'
import { drawCards } from './cards/home-cards'
import { HomeActions } from './home-actions'
import { HomeBackground } from './home-background'
import { HomeTabController } from './home-tab-controller'

const Logo = () => (
  <span class="flex h-8 items-center gap-2 text-green-dark">
    <ZorviMark size={32} />
    <span class="h3_24ptBold tight:sr-only">{currentLanguage.value === 'hi' ? 'ज़ोर्वी' : 'Zorvi'}</span>
  </span>
)

/** The first tab: what the back end has for this trader today. */
export class HomeTab extends BaseScreen<HomeTabProps> {
  protected override readonly ownsPage = false
  private readonly controller = new HomeTabController()
  private readonly cards = computed(() => drawCards(this.controller.value.value ?? {}))

  override componentDidMount() {
    super.componentDidMount()
    this.untilGone(this.props.shownAgain.listen(this.controller.load))
  }

  override onScreenReady() {
    void this.controller.load().then(prefetchEverydayScreens)
  }

  private readonly openHelp = () => {
    sendGlobalEvent('app_help', 'CLICK', { screen: 'home' })
    openPhoneDialog('home')
  }

  private readonly openProfile = () => {
    sendGlobalEvent('app_profile', 'CLICK', { screen: 'home' })
    viewProfileIntent()
  }

  override getToolBar() {
    return (
      <ToolBar
        color="white"
        title={<Logo />}
        actions={
          <>
            <TextButton
              size="medium"
              icon={<Phone size={20} strokeWidth={1.5} />}
              title={getString('contactUs')}
              id="contactUs"
              onTap={this.openHelp}
            />
            <Pressable
              class="mr-3 ml-1 flex size-10 items-center justify-center rounded bg-white text-green-dark shadow-md shadow-shadow"
              label={getString('my_profile')}
              id="my_profile"
              onTap={this.openProfile}
            >
              <CircleUserRound size={24} strokeWidth={1.5} />
            </Pressable>
          </>
        }
      />
    )
  }

  override getFloatingActionButton() {
    return <HomeActions />
  }

  override getBody() {
    return (
      <LoadStateView source={this.controller} skeleton={<HomeShimmer />}>
        {() => (
          <HomeBackground>
            <div class="pt-2 pb-20">{this.cards.value}</div>
          </HomeBackground>
        )}
      </LoadStateView>
    )
  }
}
