import { convertDate, getDay, yyyyMMdd } from '../../core/dates'
import { type Field, text } from './fields'

/** A day, as yyyy-MM-dd, whatever time comes with it. A moment is a text. */
export const day =
  (key: string): Field<string> =>
  (map) => {
    const sent = text(key)(map)
    return getDay(sent) ? convertDate(sent, yyyyMMdd) : sent
  }
