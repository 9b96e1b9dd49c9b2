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

/** Days and times are India's, wherever the phone is, or thinks it is: the markets and the back end go by them. */
const zone = '+05:30'
const aheadOfUtc = 5.5 * 3_600_000

const twoDigits = (value: number) => String(value).padStart(2, '0')
const monthOf = (date: Date) => months[date.getUTCMonth()] ?? ''
const hourOf12 = (date: Date) => date.getUTCHours() % 12 || 12

/** What a pattern's letters stand for. Each takes a moment moved ahead, so that its UTC fields tell India's time. */
const fields: Readonly<Record<string, (date: Date) => string | number>> = {
  yyyy: (date) => date.getUTCFullYear(),
  MMMM: monthOf,
  MMM: (date) => monthOf(date).slice(0, 3),
  MM: (date) => twoDigits(date.getUTCMonth() + 1),
  dd: (date) => twoDigits(date.getUTCDate()),
  d: (date) => date.getUTCDate(),
  HH: (date) => twoDigits(date.getUTCHours()),
  hh: (date) => twoDigits(hourOf12(date)),
  h: hourOf12,
  mm: (date) => twoDigits(date.getUTCMinutes()),
  ss: (date) => twoDigits(date.getUTCSeconds()),
  SSS: (date) => String(date.getUTCMilliseconds()).padStart(3, '0'),
  a: (date) => (date.getUTCHours() < 12 ? 'AM' : 'PM'),
}
const anyField = new RegExp(Object.keys(fields).join('|'), 'g')

/** A moment in India, in a pattern such as "d MMMM yyyy" or "h:mm a"; no date gives "--". */
export function formattedDateFromDateTime(date: Date | undefined, pattern: string): string {
  if (!date || Number.isNaN(date.getTime())) return '--'
  const moved = new Date(date.getTime() + aheadOfUtc)
  return pattern.replace(anyField, (field) => String(fields[field]?.(moved)))
}

/** As yyyy-MM-dd. */
export const getToday = () => formattedDateFromDateTime(new Date(), yyyyMMdd)

type DateText = string | null | undefined

const dayAndTime = /^(\d{4}-\d\d-\d\d)(?:[T ](\d\d:\d\d(?::\d\d(?:\.\d{1,3})?)?)\d*(?:(Z)|([+-]\d\d):?(\d\d)?)?)?/i

/** The moment of a server's text. One that names no zone means India's. */
export function getDateFromString(text: DateText): Date | undefined {
  const [, day, time = '00:00', utc, hours, minutes = '00'] = dayAndTime.exec(text?.trim() ?? '') ?? []
  const date = new Date(`${day}T${time}${utc ?? (hours ? `${hours}:${minutes}` : zone)}`)
  return Number.isNaN(date.getTime()) ? undefined : date
}

const dayOfYear = /^\s*(\d{4})-(1[0-2]|0?[1-9])-(3[01]|[12]\d|0?[1-9])/

/** The first moment of the calendar day at the start of a "yyyy-MM-dd…" text, whatever time and zone follow. */
export function getDay(text: DateText): Date | undefined {
  const [, year, month, day] = dayOfYear.exec(text ?? '') ?? []
  return day ? new Date(Date.UTC(Number(year), Number(month) - 1, Number(day)) - aheadOfUtc) : undefined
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
