import { code, decimal, recordReader, text, whole } from '../records/fields'

export type LogisticBookings = ReturnType<typeof readLogisticBookings>

/** The truck that was booked for an order. */
export const readLogisticBookings = recordReader({
  id: whole('id'),
  displayId: text('display_id'),
  status: code('status'),
  rejectionReason: text('rejection_reason'),
  htmlData: text('html_data'),
  sourceAddress: text('source_address'),
  destinationAddress: text('destination_address'),
  dispatchDate: text('dispatch_date'),
  /** HH:mm:ss */
  startTime: text('start_time'),
  endTime: text('end_time'),
  weight: decimal('weight'),
  weightUnit: text('weight_unit'),
})

function hourOf(time: string) {
  const hour = /^([01]\d|2[0-3]):/.exec(time)?.[1]
  return hour && `${Number(hour) % 12 || 12}${Number(hour) < 12 ? 'am' : 'pm'}`
}

/** "9am-1pm" */
export function getTimeSlotString({ startTime, endTime }: LogisticBookings) {
  const [start, end] = [hourOf(startTime), hourOf(endTime)]
  return start && end ? `${start}-${end}` : ''
}
