/** How a day stands in lists and forms. */
export const ddMMMyyyy = 'dd-MMM-yyyy'
/** How it stands on the market's posts. */
export const ddMMMyyyyNoHyphen = 'dd MMM yyyy'
/** How it stands on papers. */
export const ddMMMMyyyyNoHyphen = 'dd MMMM yyyy'
const MMMMYYYY = 'MMMM yyyy'
export const yyyyMMdd = 'yyyy-MM-dd'
export const yyyyMMddHHmmss = 'yyyy-MM-dd HH:mm:ss'

/** English in every language of the app: so the month stands on bills and receipts too. */
const months = 'January February March April May June July August September October November December'.split(' ')

const twoDigits = (value: number) => String(value).padStart(2, '0')
const monthOf = (date: Date) => months[date.getMonth()] ?? ''
const hourOf12 = (date: Date) => date.getHours() % 12 || 12

const fields: Readonly<Record<string, (date: Date) => string | number>> = {
  yyyy: (date) => date.getFullYear(),
  MMMM: monthOf,
  MMM: (date) => monthOf(date).slice(0, 3),
  MM: (date) => twoDigits(date.getMonth() + 1),
  dd: (date) => twoDigits(date.getDate()),
  d: (date) => date.getDate(),
  HH: (date) => twoDigits(date.getHours()),
  hh: (date) => twoDigits(hourOf12(date)),
  h: hourOf12,
  mm: (date) => twoDigits(date.getMinutes()),
  ss: (date) => twoDigits(date.getSeconds()),
  SSS: (date) => String(date.getMilliseconds()).padStart(3, '0'),
  a: (date) => (date.getHours() < 12 ? 'AM' : 'PM'),
}
const anyField = new RegExp(Object.keys(fields).join('|'), 'g')

/** The phone's local time in a pattern such as "d MMMM yyyy" or "h:mm a"; no date gives "--". */
export function formattedDateFromDateTime(date: Date | undefined, pattern: string): string {
  if (!date || Number.isNaN(date.getTime())) return '--'
  return pattern.replace(anyField, (field) => String(fields[field]?.(date)))
}

/** By the phone's clock, as yyyy-MM-dd. */
export const getToday = () => formattedDateFromDateTime(new Date(), yyyyMMdd)

type DateText = string | null | undefined

const dayAndTime = /^(\d{4}-\d\d-\d\d)(?:[T ](\d\d:\d\d(?::\d\d(?:\.\d{1,3})?)?)\d*(?:(Z)|([+-]\d\d):?(\d\d)?)?)?/i

/** The moment of a server's text. With "Z" or an offset it is converted to local time, without one it is local. */
export function getDateFromString(text: DateText): Date | undefined {
  const [, day, time = '00:00', utc = '', hours = '', minutes = '00'] = dayAndTime.exec(text?.trim() ?? '') ?? []
  const date = new Date(`${day}T${time}${utc}${hours && `${hours}:${minutes}`}`)
  return Number.isNaN(date.getTime()) ? undefined : date
}

const dayOfYear = /^\s*(\d{4})-(1[0-2]|0?[1-9])-(3[01]|[12]\d|0?[1-9])/

/** The calendar day at the start of a "yyyy-MM-dd…" text, whatever time and zone follow. */
export function getDay(text: DateText): Date | undefined {
  const [, year, month, day] = dayOfYear.exec(text ?? '') ?? []
  return day ? new Date(Number(year), Number(month) - 1, Number(day)) : undefined
}

const shownDay = /^(0[1-9]|[12]\d|3[01])-([a-z]{3})-(\d{4})$/i

/** March 2024, the month of a "05-Mar-2024" text; "" for any other. */
export function getMonthOfShownDay(text: DateText): string {
  const [, , shortMonth = '?', year] = shownDay.exec(text?.trim() ?? '') ?? []
  const month = months.find((name) => name.toLowerCase().startsWith(shortMonth.toLowerCase()))
  return month ? `${month} ${year}` : ''
}

/** The day of a "yyyy-MM-dd" text in another pattern; "--" when there is none. */
export const convertDate = (text: DateText, pattern: string) => formattedDateFromDateTime(getDay(text), pattern)

const dayOrToday = (text: DateText) => (text == null ? new Date() : getDay(text))

/** 09-Mar-2024; no text at all means today. */
export const displayDateOrder = (text?: DateText) => formattedDateFromDateTime(dayOrToday(text), ddMMMyyyy)

/** March 2024; no text at all means this month. */
export const getMMYYYYDate = (text?: DateText) => formattedDateFromDateTime(dayOrToday(text), MMMMYYYY)

/** The whole minutes from that moment until now, negative for one to come. */
export function getCreatedDateDifference(text: DateText): number | undefined {
  const created = getDateFromString(text)
  return created && Math.trunc((Date.now() - created.getTime()) / 60_000)
}
