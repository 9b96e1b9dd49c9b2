import { getString, type TextKey } from '../../texts/localization'
import { StepsIndicatorHorizontal } from '../../ui/cards/steps-indicator-horizontal'

interface Props {
  title: TextKey
  completedSteps: number
  /** A bill of this kind has a step for its expenses. */
  isExpenseAllowed: boolean
}

export const getTotalSteps = (isExpenseAllowed: boolean) => (isExpenseAllowed ? 6 : 5)

/** Which step this is, and how many are done, at the head of a bill's pages. */
export const StepsInModule = ({ title, completedSteps, isExpenseAllowed }: Props) => (
  <div class="relative z-5 flex flex-col gap-2 bg-white px-3 pt-4 pb-4 shadow-md shadow-shadow">
    <h2 class="caption12ptBold px-1 text-ink">{getString(title)}</h2>
    <StepsIndicatorHorizontal
      currentStep={completedSteps}
      totalSteps={getTotalSteps(isExpenseAllowed)}
      label={getString(title)}
    />
  </div>
)
