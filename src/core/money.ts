import Big from 'big.js'
import { toLatinDigits } from './digits'

/** Rupees as the back end, a field or a sum brings them. */
export type Amount = Big | number | string | null | undefined

/** As Indians group, or by threes. */
export const isGrouped = (digits: string) => /^(?:\d{1,2}(?:,\d\d)*|\d{1,3}(?:,\d{3})*),\d{3}$/.test(digits)

/** A comma that groups nothing: whoever has typed "25,5" doesn't mean 255, and after "25," he types on. */
export const isTorn = (text: string) => /^[\d.,]*,[\d.,]*$/.test(text) && !isGrouped(text.replace(/\.\d*$/, ''))

/** By lakhs, as Indians count: 12,34,567. */
export const groupDigits = (digits: string) => digits.replace(/\d(?=(\d\d)+\d$)/g, '$&,')

/** An amount to reckon with, without binary fractions, also of "₹ 1,50,000"; nothing for what is none: "12-", "20 25". */
export function toAmount(amount: Amount): Big | undefined {
  try {
    if (typeof amount !== 'string') return new Big(amount ?? '')
    const text = toLatinDigits(amount)
    const plain = text.replace(/[₹\s]/g, '')
    return isTorn(plain) || /\d\s+\d/.test(text) ? undefined : new Big(plain.replaceAll(',', ''))
  } catch {
    return undefined
  }
}

/** Points may group too: "45.000" is 45 to one and 45,000 to another. */
export const isAmbiguous = (typed: string) => /^[1-9]\d{0,2}\.\d{3}$/.test(typed)

/** The amount in a field, where he may have typed that. */
export const toTypedAmount = (typed: string) => (isAmbiguous(typed) ? undefined : toAmount(typed))

/** Without the paise; 0 for what is no number. */
export const toWholeRupees = (amount: Amount) => toAmount(amount)?.round(0, Big.roundDown).toNumber() ?? 0

/** Payments are made in whole rupees: less than one stays due. */
export const isPayable = (amount: Amount) => toWholeRupees(amount) > 0

/** With Indian grouping and at most two decimals: 12,34,567.5. Nothing gives "". */
export function getFormattedAmount(amount: Amount): string {
  const [whole = '', fraction] = toAmount(amount)?.round(2, Big.roundHalfUp).toFixed().split('.') ?? []
  return groupDigits(whole) + (fraction ? `.${fraction}` : '')
}

/** ₹1,500; nothing gives ₹0. */
export const getFormattedAmountWithRupeeSymbol = (amount: Amount) => `₹${getFormattedAmount(amount) || '0'}`

/** The same for what the back end has told; "--" where it hasn't, for nobody knows that it is nothing. */
export const getToldAmount = (amount: Amount) => (toAmount(amount) ? getFormattedAmountWithRupeeSymbol(amount) : '--')

/** The units of weight by the code under which the back end knows them, with what each holds in kilograms. */
const kilograms = new Map([
  ['1', 1000],
  ['2', 100],
  ['3', 1],
  ['4', 50],
])

type UnitCode = string | null | undefined

const kilogramsIn = (unitCode: UnitCode) => kilograms.get(unitCode ?? '')

/** A weight in kilograms; nothing for what is no number, or has a unit that nobody knows. */
export function toKilograms(weight: Amount, unitCode: UnitCode): Big | undefined {
  const perUnit = kilogramsIn(unitCode)
  return perUnit === undefined ? undefined : toAmount(weight)?.times(perUnit)
}

/** What a weight costs at a rate, in whole rupees; nothing when one of the four isn't known. */
export function getTotalAmount(
  { weight, weightUnit }: { weight: Amount; weightUnit: UnitCode },
  { rate, rateUnit }: { rate: Amount; rateUnit: UnitCode },
): number | undefined {
  const [sold, perUnit, price] = [toKilograms(weight, weightUnit), kilogramsIn(rateUnit), toAmount(rate)]
  return sold && perUnit && price ? toWholeRupees(sold.times(price).div(perUnit)) : undefined
}

/** With at least one decimal, as events and limits tell it: 25 gives "25.0". */
export function withDecimal(amount: Amount): string | undefined {
  const digits = toAmount(amount)?.toFixed()
  return digits === undefined || digits.includes('.') ? digits : `${digits}.0`
}

/** The price of one kilogram with at least one decimal: 2500 for unit "2" gives "25.0". */
export const unitPricePerKg = (unitCode: UnitCode, price: Amount) =>
  unitCode ? withDecimal(toAmount(price)?.div(kilogramsIn(unitCode) ?? 1)) : undefined

/** The expenses of a bill as an analytics event takes them: no longer than 99 characters. */
export function getExpenseToSend(expenses: Readonly<Record<string, unknown>>): string {
  const entries = Object.entries(expenses).map(([name, value]) => `${name}: ${value}`)
  return `{${entries.join(', ')}}`.slice(0, 99)
}
