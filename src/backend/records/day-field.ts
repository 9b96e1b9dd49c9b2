import { convertDate, getDay, yyyyMMdd } from '../../core/dates'
import { type Field, text } from './fields'

/** A date as yyyy-MM-dd, without the time that may come with it. Use `text` where the time matters. */
export const day =
  (key: string): Field<string> =>
  (map) => {
    const sent = text(key)(map)
    return getDay(sent) ? convertDate(sent, yyyyMMdd) : sent
  }
