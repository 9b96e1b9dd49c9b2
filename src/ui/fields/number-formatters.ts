import { toLatinDigits } from '../../core/digits'
import type { TextKey } from '../../texts/localization'
import { getInserted, refuse, type TextFormatter } from './text-formatters'

/** By threes: 1,234,567. Only shown amounts have Indian grouping. */
export const amountFormatter = (amount: string) => amount.replace(/\d(?=(?:\d{3})+(?!\d))/g, '$&,')

/** A number as it is typed, or copied from a message: with "₹", "Rs." or blanks around it, and "/-" behind. */
const written = /^((?:₹|rs\.?|\s)*)([\d,]*)(\.\d*)?(?:₹|rs\.?|\/-|\s)*$/i

/** As Indians group, or by threes. */
const grouped = /^(?:\d{1,2}(?:,\d\d)*|\d{1,3}(?:,\d{3})*),\d{3}$/

/** What can't go on a number: a comma, or what stands between two. */
const joint = /\d\.?([-+/*,])$/

type Texts = [before: string, text: string, inserted: string]

/** "%" stands behind by itself. */
const plain = (text: string) => toLatinDigits(text).replaceAll('%', '')

interface Rules {
  /** None for whole numbers. */
  decimals?: number
  isGrouped?: boolean
  /** Said of what is no such number. */
  refusal: TextKey
}

/**
 * An amount or a measure. What is one number for certain is read, everything else is refused: "1,250.50" must not become
 * 125,050, nor "5000 200" 5,000,200. A typed point, comma or hyphen that the number can't have stays in sight, and what
 * follows it is refused: were it dropped, the next 5 would make 125 of 12.
 */
const numberFormatter =
  ({ decimals = 0, isGrouped = false, refusal }: Rules): TextFormatter =>
  (old, edited) => {
    const [before, text, inserted] = [old.text, edited.text, getInserted(old, edited)].map(plain) as Texts
    const isPasted = inserted.length > 1
    const [, open] = joint.exec(before) ?? []
    if (open && inserted && text.startsWith(before) && !text.endsWith('/-'))
      return refuse(open === ',' ? 'withoutCommas' : refusal)
    const [, end = ''] = (!isPasted && joint.exec(text)) || []
    const [, sign = '', digits, point = ''] = written.exec(text.slice(0, text.length - end.length)) ?? []
    if (digits === undefined) return refuse(refusal)

    if (isPasted && inserted.includes(',') && !grouped.test(digits)) return refuse(refusal)
    if (inserted === ',' && !end) return refuse('withoutCommas')

    let fraction = point
    if (fraction.length > decimals + 1 && isPasted) fraction = fraction.replace(/\.?0+$/, '')
    if (fraction.length > decimals + 1) return refuse(refusal)
    const whole = digits.replaceAll(',', '')
    if (!whole && fraction && !decimals) return refuse(refusal)

    const lead = !whole && fraction ? '0' : ''
    const taken = lead + (isGrouped ? amountFormatter(whole) : whole) + fraction + end
    // The caret stays behind the digit that was typed, also in the middle.
    let left = lead.length + text.slice(sign.length, edited.caret).replace(/[^\d.]/g, '').length
    let caret = 0
    while (left > 0 && caret < taken.length) if (taken[caret++] !== ',') left--
    return { text: taken, caret: end && edited.caret >= text.length ? taken.length : caret }
  }

/** Whole rupees, grouped while they are typed. */
export const wholeAmount = [numberFormatter({ isGrouped: true, refusal: 'oneWholeAmount' })]
/** How many, and whole measures. */
export const wholeNumber = [numberFormatter({ refusal: 'oneWholeNumber' })]
/** A rate, a weight or a percentage. */
export const decimalNumber = [numberFormatter({ decimals: 2, refusal: 'oneNumber' })]
