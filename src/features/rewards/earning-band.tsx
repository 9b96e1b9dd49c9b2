import type { Signal } from '@preact/signals'
import { HandCoins } from 'lucide-preact'
import { Component, createRef } from 'preact'
import { getFormattedAmount } from '../../core/money'
import { getString } from '../../texts/localization'
import { RoundButton } from '../../ui/buttons/button'

interface Props {
  currency: string
  redeemable: number
  totalEarnings: number
  /** How much of the band is in sight, from 1 down to 0: what it says goes over into the tool bar. */
  openness: Signal<number>
  onRedeem: () => unknown
}

const steps = Array.from({ length: 11 }, (_, step) => step / 10)

/** What the trader can have paid out, large above everything that has earned it. */
export class EarningBand extends Component<Props> {
  private readonly band = createRef<HTMLDivElement>()
  private readonly observer = new IntersectionObserver(
    (entries) => {
      this.props.openness.value = entries.at(-1)!.intersectionRatio
    },
    { threshold: steps },
  )

  override componentDidMount() {
    this.observer.observe(this.band.current!)
  }

  override componentWillUnmount() {
    this.observer.disconnect()
    this.props.openness.value = 1
  }

  override render({ currency, redeemable, totalEarnings, onRedeem }: Props) {
    return (
      <div
        ref={this.band}
        class="flex min-h-50 flex-col items-center justify-center gap-2 bg-green-soft p-4 text-center text-ink"
      >
        <p class="subTitle1_16ptRegular">{getString('redeemableEarning')}</p>
        <p class="h1_48ptBold leading-none" data-testid="redeemableAmount">
          {currency}
          {getFormattedAmount(redeemable)}
        </p>
        {redeemable >= 1 && (
          <RoundButton
            id="btnRedeem"
            icon={<HandCoins size={20} strokeWidth={1.5} />}
            title={getString('redeem')}
            onTap={onRedeem}
          />
        )}
        <p class="body2_14ptRegular text-ink-soft">
          {getString('totalEarning')}
          {currency}
          {getFormattedAmount(totalEarnings)}
        </p>
      </div>
    )
  }
}
