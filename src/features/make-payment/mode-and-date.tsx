import type { Signal } from '@preact/signals'
import { Component } from 'preact'
import { convertDate, ddMMMyyyy, getToday } from '../../core/dates'
import { isInForeground } from '../../core/foreground'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { DateField } from '../../ui/fields/date-field'
import { SelectionCard } from '../../ui/fields/selection-card'
import type { PaymentMode } from './record-controller'

interface Props {
  mode: Signal<PaymentMode>
  date: Signal<string>
}

const cards = [
  ['bank', 'byBank'],
  ['cash', 'byCash'],
] as const

export const tellMode = (type: PaymentMode) => sendGlobalEvent('app_payments_record_mode_select', 'CLICK', { type })

export const tellModeAndDate = ({ mode, date }: Props) =>
  sendGlobalEvent('app_payments_record_mode_submit', 'CLICK', {
    type: getString(mode.peek()).toLowerCase(),
    date: convertDate(date.peek(), ddMMMyyyy),
  })

/** How and when a payment was made outside the app. */
export class ModeAndDate extends Component<Props> {
  private stopFollowing?: () => void

  override componentDidMount() {
    const { date } = this.props
    let before = date.peek()
    this.stopFollowing = date.subscribe((picked) => {
      if (picked !== before)
        sendGlobalEvent('app_payments_record_date_select', 'CLICK', { date: convertDate(picked, ddMMMyyyy) })
      before = picked
    })
  }

  override componentWillUnmount() {
    this.stopFollowing?.()
  }

  private choose(mode: PaymentMode) {
    tellMode(mode)
    this.props.mode.value = mode
  }

  override render({ mode, date }: Props) {
    // It may be another day when he comes back.
    void isInForeground.value
    return (
      <div class="flex flex-col gap-6 p-4">
        <h2 class="subTitle1_16ptMedium text-ink">{getString('selectPaymentModeAndDate')}</h2>
        <div class="grid grid-cols-2 gap-4">
          {cards.map(([value, title]) => (
            <SelectionCard
              key={value}
              id={title}
              title={getString(title)}
              isSelected={mode.value === value}
              onTap={() => this.choose(value)}
            />
          ))}
        </div>
        <DateField id="payment_date" date={date} labelText={getString('labelPaymentDate')} last={getToday()} />
      </div>
    )
  }
}
