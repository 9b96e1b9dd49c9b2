import type { ComponentProps } from 'preact'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { PrimaryButton } from '../../ui/buttons/button'

type Props = ComponentProps<typeof PrimaryButton> & { label: string; amount: number }

/** The bar at the foot of a page with what it comes to and the way on. */
export const TotalBar = ({ label, amount, ...button }: Props) => (
  <div class="bg-white px-4 pt-3 pb-[max(16px,env(safe-area-inset-bottom))] shadow-[0_1.5px_8px] shadow-shadow cramped:hidden">
    <p class="subTitle1_16ptMedium mb-3 text-ink" data-testid="total">
      {label}: {getFormattedAmountWithRupeeSymbol(amount)}
    </p>
    <PrimaryButton {...button} />
  </div>
)
