import { signal } from '@preact/signals'
import { createReferral } from '../../backend/rest-client/referral'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { Happening } from '../../core/happening'
import type { HomeTabName } from '../../navigation/home-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { homeTabs } from './home-tabs'

const exitWindow = 6000

/** Which tab is in front, and when back leaves the app. */
export class HomeScreenController {
  readonly selectedTab = signal<HomeTabName>('home')
  /** What has been opened stays alive, and hears when the trader comes back to it. */
  readonly openedTabs = new Map<HomeTabName, Happening>([['home', new Happening()]])
  /** Until the window closes, the next press of back leaves the app. */
  readonly isBackPressedOnce = signal(false)
  private backPressTimer?: ReturnType<typeof setTimeout>
  private hasChosen = false

  readonly switchToTab = (name: HomeTabName) => {
    // The first choice is told even when that tab is in front already.
    if (name === this.selectedTab.peek() && this.hasChosen) return
    this.hasChosen = true
    this.cancelTimer()
    const opened = this.openedTabs.get(name)
    if (!opened) this.openedTabs.set(name, new Happening())
    this.selectedTab.value = name
    opened?.emit()
    this.tellTab(name)
  }

  private tellTab(name: HomeTabName) {
    const { funnel, eventName } = homeTabs[name]
    const value = eventName[getUserRoleEnum()]
    AppPreferences.funnel = funnel
    sendGlobalEvent('app_bottom_navigation', 'CLICK', { tab: value })
    sendGlobalEvent('app_screen_open', 'PAGE_LOAD', { screen: value })
  }

  startTimer() {
    this.cancelTimer()
    this.isBackPressedOnce.value = true
    this.backPressTimer = setTimeout(this.cancelTimer, exitWindow)
  }

  readonly cancelTimer = () => {
    clearTimeout(this.backPressTimer)
    this.isBackPressedOnce.value = false
  }

  /**
   * Records who has invited a new trader. Without an answer the next start tells it again; after one the invitation is
   * used up, and whoever signs in next on this phone hasn't been invited.
   */
  async createReferral() {
    const { userId, referredByCode, isUserNewSignUp } = AppPreferences
    if (!referredByCode || !isUserNewSignUp) return
    const { status } = await createReferral({ user_id: userId, referred_by_user_code: referredByCode })
    if (status === 'done' || status === 'refused')
      Object.assign(AppPreferences, { isUserNewSignUp: false, referredByCode: '', isUserReferThroughLink: false })
  }
}
