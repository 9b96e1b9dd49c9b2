import type { ComponentProps } from 'preact'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { BottomBar, PrimaryButton } from '../../ui/buttons/button'

type Props = ComponentProps<typeof PrimaryButton> & { label: string; amount: number }

/** The bar at the foot of a page with what it comes to and the way on. */
export const TotalBar = ({ label, amount, ...button }: Props) => (
  <BottomBar>
    <p class="subTitle1_16ptMedium text-ink" data-testid="total">
      {label}: {getFormattedAmountWithRupeeSymbol(amount)}
    </p>
    <PrimaryButton {...button} />
  </BottomBar>
)
