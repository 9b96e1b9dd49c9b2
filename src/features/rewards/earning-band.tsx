/*
 * Shows the redeemable amount, a button to redeem it and the total earnings, and reports to its
 * owner when it has mostly scrolled out of sight. The report goes through the isCollapsed signal,
 * which belongs to the owner and is written here by an IntersectionObserver between mounting and
 * unmounting.
 */
import type { Signal } from '@preact/signals'
import { HandCoins } from 'lucide-preact'
import { Component, createRef } from 'preact'
import { getFormattedAmount } from '../../core/money'
import { getString } from '../../texts/localization'
import { RoundButton } from '../../ui/buttons/button'

interface Props {
  currency: string
  redeemable: number | undefined
  totalEarnings: number | undefined
  /** Less than half of the band is in sight: the tool bar takes over what it says. */
  isCollapsed: Signal<boolean>
  onRedeem: () => unknown
}

/** "₹200"; "--" where the back end hasn't told it. */
export const getEarning = (currency: string, amount: number | undefined) =>
  amount === undefined ? '--' : currency + getFormattedAmount(amount)

/** What the trader can have paid out, large above everything that has earned it. */
export class EarningBand extends Component<Props> {
  private readonly band = createRef<HTMLDivElement>()
  private readonly observer = new IntersectionObserver(
    (entries) => {
      // Several entries may have gathered since the last call, and the last is the newest. A ratio
      // of 0.4 collapses, exactly 0.5 doesn't.
      this.props.isCollapsed.value = entries.at(-1)!.intersectionRatio < 0.5
    },
    { threshold: 0.5 },
  )

  override componentDidMount() {
    this.observer.observe(this.band.current!)
  }

  override componentWillUnmount() {
    this.observer.disconnect()
    // The signal outlives the band, so without this the owner would go on seeing it as collapsed.
    this.props.isCollapsed.value = false
  }

  /**
   * The button needs at least 1 to redeem: 0.5 shows the amount without it, and so does undefined
   * with its "--". The !! keeps a 0 from being drawn as text.
   */
  override render({ currency, redeemable, totalEarnings, onRedeem }: Props) {
    return (
      <div
        ref={this.band}
        class="flex min-h-50 flex-col items-center justify-center gap-2 bg-green-soft p-4 text-center text-ink"
      >
        <p class="subTitle1_16ptRegular">{getString('redeemableEarning')}</p>
        <p class="h1_48ptBold leading-none" data-testid="redeemableAmount">
          {getEarning(currency, redeemable)}
        </p>
        {!!redeemable && redeemable >= 1 && (
          <RoundButton
            id="btnRedeem"
            icon={<HandCoins size={20} strokeWidth={1.5} />}
            title={getString('redeem')}
            onTap={onRedeem}
          />
        )}
        <p class="body2_14ptRegular text-ink-soft">
          {getString('totalEarning')} {getEarning(currency, totalEarnings)}
        </p>
      </div>
    )
  }
}
