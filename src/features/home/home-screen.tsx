import { keepCommoditiesCurrent, refreshCommoditiesList } from '../../backend/commodity-cache'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { isAnyInDoubt } from '../../core/once/sent-wishes'
import { keepShortcuts } from '../../navigation/app-shortcuts'
import { frontTab, homeTabWanted } from '../../navigation/home-intents'
import { LazyScreen } from '../../navigation/lazy-screen'
import { pageStack } from '../../navigation/page-stack'
import { settleCheckoutsLeft } from '../../navigation/payment-intents'
import { reopenForms } from '../../navigation/reopen-forms'
import { followLinks } from '../../navigation/waiting-link'
import { nameTraderToAttribution } from '../../platform/attribution'
import { checkDeviceSecurity } from '../../platform/authenticator'
import { nameTraderInCrashReports } from '../../platform/crash-reporter'
import { askForNotifications, hearMessages } from '../../platform/notifications'
import { getString } from '../../texts/localization'
// Whoever waits for code sees it.
import '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { TabPanel } from '../../ui/pages/tab-panel'
import { HomeScreenController } from './home-screen-controller'
import { homeTabNames, homeTabs } from './home-tabs'
import './home-screen.css'

/** Where a registered trader is at home: five tabs above one bar. */
export class HomeScreen extends BaseScreen {
  private readonly controller = new HomeScreenController()

  override componentDidMount() {
    super.componentDidMount()
    this.untilGone(
      homeTabWanted.listen(this.controller.switchToTab),
      this.controller.selectedTab.subscribe((tab) => {
        frontTab.value = tab
      }),
      // The press that leaves is the phone's own: an installed app can't close itself.
      this.controller.isBackPressedOnce.subscribe((isPressed) => {
        if (this.context) this.context.keepsBack = !isPressed
      }),
      () => removeEventListener('click', this.onFirstTap, true),
    )
    addEventListener('click', this.onFirstTap, true)
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.cancelTimer()
  }

  private readonly onFirstTap = () => {
    if (pageStack.top !== this.context) return
    removeEventListener('click', this.onFirstTap, true)
    askForNotifications()
  }

  override onScreenReady() {
    nameTraderInCrashReports()
    nameTraderToAttribution()
    if (getUserRoleEnum() === 'ca') void checkDeviceSecurity()
    void refreshCommoditiesList()
    void this.controller.createReferral()
    void hearMessages()
    this.untilGone(keepShortcuts())
    void this.goOn()
  }

  /** What may have been saved he reads first: his forms and links lead on from there. */
  private async goOn() {
    if (isAnyInDoubt()) await import('./left-in-doubt').then((file) => file.tellLeftInDoubt()).catch(() => {})
    await reopenForms(this.context!)
    if (this.isOnScreen) this.untilGone(followLinks())
  }

  override onInternetConnected() {
    void settleCheckoutsLeft().catch(() => {})
  }

  override onResume() {
    this.controller.cancelTimer()
    void reopenForms(this.context!)
    keepCommoditiesCurrent()
    void settleCheckoutsLeft().catch(() => {})
  }

  override onForeground() {
    if (!AppPreferences.apiToken) return
    void reopenForms(this.context!)
    keepCommoditiesCurrent()
    void settleCheckoutsLeft().catch(() => {})
  }

  override onBackPressedManual() {
    const { selectedTab, isBackPressedOnce, switchToTab } = this.controller
    if (selectedTab.peek() !== 'home') switchToTab('home')
    else if (!isBackPressedOnce.peek()) {
      showToast(getString('textBackPressTwice'), { showAsSnackBar: false })
      this.controller.startTimer()
    } else if (pageStack.pages.peek().length > 1) this.onBackPressed()
    else pageStack.leaveApp()
  }

  override getBody() {
    const { selectedTab, openedTabs } = this.controller
    const front = selectedTab.value
    return homeTabNames.map((name) => {
      const shownAgain = openedTabs.get(name)
      return (
        shownAgain && (
          <TabPanel key={name} class="absolute inset-0 isolate" isInFront={name === front}>
            <LazyScreen load={homeTabs[name].load} props={{ shownAgain }} />
          </TabPanel>
        )
      )
    })
  }

  override getBottomBar() {
    const { selectedTab, switchToTab } = this.controller
    // Where his sign-in has named no role, the first profile brings it.
    const role = UserProfileSingleton.userData.value?.role === 'ca' ? 'ca' : getUserRoleEnum()
    return (
      <nav class="@container relative flex shrink-0 cramped:hidden bg-white pb-[env(safe-area-inset-bottom)] shadow-[0_0_12px] shadow-shadow">
        {homeTabNames.map((name) => {
          const { Icon, label } = homeTabs[name]
          const title = getString(label[role])
          const isSelected = name === selectedTab.value
          return (
            <button
              key={name}
              type="button"
              class={`touch-target flex h-14 min-w-11 flex-auto flex-col items-center justify-center gap-0.5 px-0.5 ${
                isSelected ? 'caption12ptBold text-green-dark' : 'caption12ptRegular text-ink-soft'
              }`}
              aria-current={isSelected ? 'page' : undefined}
              data-testid={`tab_${name}`}
              onClick={() => switchToTab(name)}
            >
              <Icon isSelected={isSelected} />
              <span class="tab-label max-w-full truncate" data-title={title}>
                {title}
              </span>
            </button>
          )
        })}
      </nav>
    )
  }
}
