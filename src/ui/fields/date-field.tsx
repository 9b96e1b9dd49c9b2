import { type Signal, signal } from '@preact/signals'
import { CalendarDays } from 'lucide-preact'
import { Component } from 'preact'
import { ddMMMyyyy, formattedDateFromDateTime, getDay } from '../../core/dates'
import { TextField } from './text-field'

interface Props {
  labelText: string
  /** The day as yyyy-MM-dd, "" until one is picked. */
  date: Signal<string>
  /** The earliest and the latest day that can be picked. */
  first?: string
  last?: string
  id?: string
}

/** The phone's own calendar. It lies unseen over what shows the day, so that a tap opens it everywhere. */
export class UnseenCalendar extends Component<Props> {
  private readonly open = ({ currentTarget }: { currentTarget: HTMLInputElement }) => {
    // A phone has opened it already; a computer opens it only at its small icon.
    try {
      currentTarget.showPicker?.()
    } catch {}
  }

  /** A calendar that was cleared or left changes nothing. */
  private readonly pick = ({ currentTarget: calendar }: { currentTarget: HTMLInputElement }) => {
    const { date } = this.props
    if (calendar.value && calendar.validity.valid) date.value = calendar.value
    else if (!calendar.value) calendar.value = date.peek()
  }

  override render({ labelText, date, first = '2000-01-01', last = '2050-01-01', id }: Props) {
    return (
      <input
        type="date"
        class="absolute inset-0 size-full cursor-pointer opacity-0"
        value={date.value}
        min={first}
        max={last}
        aria-label={labelText}
        data-testid={id}
        onClick={this.open}
        onChange={this.pick}
      />
    )
  }
}

interface FieldProps extends Props {
  /** How the day is written in the field, with English months. */
  pattern?: string
  /** Writes it instead. */
  write?: (day: Date) => string
}

/** A day in a field. */
export class DateField extends Component<FieldProps> {
  private readonly shown = signal('')
  private stopFollowing?: () => void

  override componentWillMount() {
    const { date, pattern = ddMMMyyyy, write } = this.props
    this.stopFollowing = date.subscribe((text) => {
      const day = getDay(text)
      this.shown.value = day ? (write?.(day) ?? formattedDateFromDateTime(day, pattern)) : ''
    })
  }

  override componentWillUnmount() {
    this.stopFollowing?.()
  }

  override render({ pattern: _, write: __, ...calendar }: FieldProps) {
    return (
      <div class="relative rounded focus-within:ring-1 focus-within:ring-green">
        <div inert>
          <TextField
            controller={this.shown}
            labelText={calendar.labelText}
            readOnly
            suffixIcon={<CalendarDays size={24} strokeWidth={1.5} class="shrink-0 text-green-dark" />}
          />
        </div>
        <UnseenCalendar {...calendar} />
      </div>
    )
  }
}
