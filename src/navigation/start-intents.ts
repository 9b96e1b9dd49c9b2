import { fetchScreen, type ScreenLoader } from './lazy-screen'
import { loadStartingStep } from './onboarding-intents'
import { openScreen } from './open-screen'

/** The screens at which a start can end. */
const firstScreens = {
  home: () => import('../features/home/home-screen').then(({ HomeScreen }) => HomeScreen),
  onboarding: loadStartingStep,
  login: () => import('../features/login/login-screen').then(({ LoginScreen }) => LoginScreen),
  intro: () => import('../features/login/intro-screen').then(({ IntroScreen }) => IntroScreen),
  language: () => import('../features/login/language-screen').then(({ LanguageScreen }) => LanguageScreen),
}

export type FirstScreen = keyof typeof firstScreens

/** Fetches the code of a first screen while the splash still stands. */
export const prefetchFirstScreen = (name: FirstScreen) => void fetchScreen<unknown>(firstScreens[name]).catch(() => {})

/** The home screen: in place of the caller's page, or as the only page. */
export const homeScreenIntent = ({ clearAllBackStack = false } = {}) =>
  void openScreen(firstScreens.home, {}, { way: clearAllBackStack ? 'openAlone' : 'replaceTop' })

export function openFirstScreen(name: FirstScreen, props: object = {}) {
  // The next registration may go on at another step, so this one is not remembered by its loader.
  const load = name === 'onboarding' ? () => loadStartingStep() : firstScreens[name]
  openScreen(load as ScreenLoader<object>, props, { way: 'openAlone' })
}

/** On top of the caller's page, empty or with what a login link brings. */
export const openLogin = (loginLink = '') => void openScreen(firstScreens.login, { loginLink })
