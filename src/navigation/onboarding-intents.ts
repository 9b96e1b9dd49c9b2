import { fetchScreen, type ScreenLoader } from './lazy-screen'
import { openScreen } from './open-screen'

/** The steps of a registration, in their order. */
const steps = {
  role: () => import('../features/onboarding/role-step').then(({ RoleStep }) => RoleStep),
  picture: () =>
    import('../features/onboarding/upload-profile-picture-screen').then(
      ({ UploadProfilePictureScreen }) => UploadProfilePictureScreen,
    ),
  name: () => import('../features/onboarding/profile-name-screen').then(({ ProfileNameScreen }) => ProfileNameScreen),
  commodities: () => import('../features/onboarding/commodity-step').then(({ CommodityStep }) => CommodityStep),
  location: () => import('../features/onboarding/location-step').then(({ LocationStep }) => LocationStep),
}

export type OnboardingStepName = keyof typeof steps

/** Fetches the code of a step while the trader still fills in the one before. */
export const prefetchStep = (name: OnboardingStepName) => void fetchScreen<unknown>(steps[name]).catch(() => {})

/** On top of the step before, or as the only page. */
export const openStep = (name: OnboardingStepName, way: 'open' | 'openAlone' = 'open') =>
  void openScreen(steps[name] as ScreenLoader<object>, {}, { way })

/** The first step that the trader hasn't filled in. When none is open, he signs in once more. */
export const loadStartingStep = async () => {
  const { getStartingStep } = await import('../features/onboarding/user-filler-steps')
  const step = getStartingStep()
  return step ? steps[step]() : import('../features/login/intro-screen').then(({ IntroScreen }) => IntroScreen)
}
