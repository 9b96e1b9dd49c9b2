import { isFarm } from '../../backend/records/farm'
import type { OnboardingStepName } from '../../navigation/onboarding-intents'
import { OnboardingController, type OnboardingUser } from './onboarding-controller'

/** What the back end counts as filled in. */
type FilledStep = 'role' | 'first_name' | 'business_name' | 'business_items' | 'district'

const { userData } = OnboardingController

type Progress = Pick<OnboardingUser, 'userFilledSteps' | 'profileImage' | 'isFarmer' | 'businessName'>

/** The step at which an interrupted registration goes on; nothing when all are filled in. */
export function getStartingStep(
  { userFilledSteps, profileImage, isFarmer, businessName }: Progress = userData.peek(),
): OnboardingStepName | undefined {
  const isOpen = (...steps: FilledStep[]) => steps.some((step) => !userFilledSteps.includes(step))
  if (isOpen('role')) return 'role'
  if (!profileImage) return 'picture'
  // He was a farmer before he chose another role: his business has no name yet.
  const hasNoBusiness = !isFarmer && isFarm(businessName)
  if (hasNoBusiness || isOpen('first_name', 'business_name')) return 'name'
  if (isOpen('business_items')) return 'commodities'
  if (isOpen('district')) return 'location'
  return undefined
}
