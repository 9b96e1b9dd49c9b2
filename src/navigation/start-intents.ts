import type { ScreenLoader } from './lazy-screen'
import { openScreen } from './open-screen'

const plainPage = (name: string) => () =>
  import('../features/start/plain-page').then(({ plainPage }) => plainPage(name))

/** The screens at which a start can end. */
const firstScreens = {
  home: plainPage('HomeScreen'),
  onboarding: plainPage('OnBoardUserRoleChange'),
  login: plainPage('LoginScreen'),
  intro: plainPage('IntroScreen'),
  language: plainPage('LanguageScreen'),
}

export type FirstScreen = keyof typeof firstScreens

/** Fetches the code of a first screen while the splash still stands. */
export const prefetchFirstScreen = (name: FirstScreen) => void firstScreens[name]().catch(() => {})

/** The home screen: in place of the caller's page, or as the only page. */
export const homeScreenIntent = ({ clearAllBackStack = false } = {}) =>
  void openScreen(firstScreens.home, {}, { way: clearAllBackStack ? 'openAlone' : 'replaceTop' })

export const openFirstScreen = (name: FirstScreen, props: object = {}) =>
  void openScreen(firstScreens[name] as ScreenLoader<object>, props, { way: 'openAlone' })

export const splashScreenIntent = () =>
  void openScreen(
    () => import('../features/start/splash-screen').then(({ SplashScreen }) => SplashScreen),
    {},
    { way: 'openAlone' },
  )
