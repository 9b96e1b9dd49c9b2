interface Props {
  currentStep: number
  totalSteps: number
  /** Of what these are the steps, for a screen reader. */
  label: string
}

/** The steps of a form side by side, the first ones done. */
export const StepsIndicatorHorizontal = ({ currentStep, totalSteps, label }: Props) => (
  <div
    role="progressbar"
    aria-label={label}
    aria-valuemin={0}
    aria-valuemax={totalSteps}
    aria-valuenow={Math.min(currentStep, totalSteps)}
    class="flex h-1.5 w-full gap-2 px-1"
  >
    {Array.from({ length: totalSteps }, (_, step) => (
      <span key={step} class={`flex-1 rounded ${step < currentStep ? 'bg-green' : 'bg-line'}`} />
    ))}
  </div>
)
