import { toLatinDigits } from '../../core/digits'
import { groupDigits, isAmbiguous, isGrouped, isTorn, toAmount } from '../../core/money'
import type { TextKey } from '../../texts/localization'
import { getInserted, type TextFormatter } from './edits'
import { refuse } from './text-formatters'

/** A number as it is typed, or copied from a message: with "₹", "Rs." or blanks around it, and "/-" behind. */
const written = /^((?:₹|rs\.?|\s)*)([\d,]*)(\.\d*)?(?:₹|rs\.?|\/-|\s)*$/i

/** Groups of which the last is still to come: "1,5" on the way to "1,50,000". */
const begun = /^(?:\d{1,2}(?:,\d\d)*|\d{1,3}(?:,\d{3})*),\d{1,2}$/

/** What can't go on a number: a comma, or what stands between two. */
const joint = /\d\.?([-+/*,])$/

/** Behind a blank another number may begin: "20 25" stands as he types it, and is none. */
const apart = /^[\d.,]*\d\s[\d.,\s]*$/

type Texts = [before: string, text: string, inserted: string]

/** "%" stands behind by itself. */
const plain = (text: string) => toLatinDigits(text).replaceAll('%', '')

interface Rules {
  /** None for whole numbers. */
  decimals?: number
  groups?: boolean
  /** Said of what is no such number. */
  refusal: TextKey
}

/** All that he has typed: he goes on from the digits that were refused, and backspace takes the last of them first. */
function recall(typed: string, before: string, refused = '') {
  if (typed.startsWith(before)) return before + refused + typed.slice(before.length)
  return refused && typed === before.slice(0, -1) ? (before + refused).slice(0, -1) : typed
}

/**
 * An amount or a measure. What is one number for certain is read, everything else is refused: "1,250.50" must not become
 * 1,25,050, nor "5000 200" 50,00,200. A typed point, comma or hyphen that the number can't have stays in sight, and what
 * follows it is refused: were it dropped, the next 5 would make 125 of 12. With the third digit behind its point, a whole
 * number may be one in thousands: "45.500" stands there in doubt. Groups that he types himself stand as he types them until
 * the last is whole. While a text is no number, the field says so.
 */
const numberFormatter =
  ({ decimals = 0, groups = false, refusal }: Rules): TextFormatter =>
  (old, edited) => {
    const [before, typed, inserted] = [old.text, edited.text, getInserted(old, edited)].map(plain) as Texts
    const isPasted = inserted.length > 1
    if (!isPasted && apart.test(typed))
      return { text: typed, caret: edited.caret, doubt: toAmount(typed) ? undefined : refuse(refusal).why }
    const [, open] = joint.exec(before) ?? []
    const groupsByHand = !isPasted && isTorn(before.replace(/[-+/*]$/, ''))
    const goesOn = typed.endsWith('/-') || (groupsByHand && /\d/.test(inserted))
    if (open && inserted && typed.startsWith(before) && !goesOn) return refuse(open === ',' ? 'withoutCommas' : refusal)
    const text = recall(typed, before, old.refused)
    const [, last = ''] = (!isPasted && joint.exec(text)) || []
    // Where he has deleted the last group, the comma before it is left: he hasn't typed that.
    const end = last === ',' && !inserted && !groupsByHand ? '' : last
    const [, sign = '', digits, point = ''] = written.exec(text.slice(0, text.length - end.length)) ?? []
    if (digits === undefined) return refuse(refusal)

    if (isPasted && inserted.includes(',') && !isGrouped(digits)) return refuse(refusal)
    if (inserted === ',' && !end) return refuse('withoutCommas')
    if (groupsByHand && isTorn(digits)) {
      const { why } = refuse('withoutCommas')
      const mayStand = !inserted || (begun.test(digits) && !point)
      return mayStand ? { text: digits + point + end, caret: edited.caret, doubt: why } : { why }
    }

    const whole = digits.replaceAll(',', '')
    const isUncertain = isAmbiguous(whole + point)
    // A whole number is followed up to its third digit, which tells whether it may be one in thousands.
    const mostDecimals = decimals || isPasted ? decimals : 3
    let fraction = point
    if (fraction.length > mostDecimals + 1 && isPasted) fraction = fraction.replace(/\.?0+$/, '')
    if (fraction.length > mostDecimals + 1 || (isPasted && isUncertain)) return refuse(refusal)
    const isCutOff = !decimals && !isUncertain && /[1-9]/.test(fraction)

    const lead = !whole && fraction ? '0' : ''
    const taken = lead + (groups ? groupDigits(whole) : whole) + (isCutOff ? '.' : fraction + end)
    // The caret stays behind the digit that was typed, also in the middle.
    let left = lead.length + typed.slice(sign.length, edited.caret).replace(/[^\d.]/g, '').length
    let caret = 0
    while (left > 0 && caret < taken.length) if (taken[caret++] !== ',') left--
    if (edited.caret >= typed.length) caret = taken.length
    if (isCutOff) return { ...refuse(refusal), text: taken, caret, start: caret, refused: fraction.slice(1) }
    const doubt = end || isUncertain ? refuse(end === ',' ? 'withoutCommas' : refusal).why : undefined
    return { text: taken, caret, doubt }
  }

/** Whole rupees, grouped while they are typed. */
export const wholeAmount = [numberFormatter({ groups: true, refusal: 'oneWholeAmount' })]
/** How many, and whole measures. */
export const wholeNumber = [numberFormatter({ refusal: 'oneWholeNumber' })]
/** A rate, a weight or a percentage. */
export const decimalNumber = [numberFormatter({ decimals: 2, refusal: 'oneNumber' })]

/** The same up to a length. Commas and the point take no room. */
export const decimalNumberUpTo = (count: number): readonly TextFormatter[] => [
  ...decimalNumber,
  (_, edited) => (edited.text.replace(/\D/g, '').length > count ? refuse('atMostDigits', count) : edited),
]
