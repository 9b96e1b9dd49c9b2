import Big from 'big.js'
import { toLatinDigits } from './digits'

/** Rupees as the back end, a field or a sum brings them. */
export type Amount = Big | number | string | null | undefined

/** An amount to reckon with, without binary fractions. "₹ 1,50,000" is read too; nothing for what is no number. */
export function toAmount(amount: Amount): Big | undefined {
  try {
    return new Big(typeof amount === 'string' ? toLatinDigits(amount).replace(/[₹,\s]/g, '') : (amount ?? ''))
  } catch {
    return undefined
  }
}

/** Without the paise; 0 for what is no number. */
export const toWholeRupees = (amount: Amount) => toAmount(amount)?.round(0, Big.roundDown).toNumber() ?? 0

/** With Indian grouping and at most two decimals: 12,34,567.5. Nothing gives "". */
export function getFormattedAmount(amount: Amount): string {
  const [whole = '', fraction] = toAmount(amount)?.round(2, Big.roundHalfUp).toFixed().split('.') ?? []
  const grouped = whole.replace(/\d(?=(\d\d)+\d$)/g, '$&,')
  return fraction ? `${grouped}.${fraction}` : grouped
}

/** ₹1,500; nothing gives ₹0. */
export const getFormattedAmountWithRupeeSymbol = (amount: Amount) => `₹${getFormattedAmount(amount) || '0'}`

/** ₹ 1,500; nothing gives ₹ 0. */
export const toCommaSeparateWithRupeeSymbol = (amount: Amount) => `₹ ${getFormattedAmount(amount) || '0'}`

/** How many kilograms a unit holds, by the code under which the back end knows it. */
const kilograms: Readonly<Record<string, number>> = { '1': 1000, '2': 100, '4': 50 }

/** The price of one kilogram with at least one decimal: 2500 for unit "2" gives "25.0". */
export function unitPricePerKg(unitCode: string | null | undefined, price: Amount): string | undefined {
  const perUnit = toAmount(price)
  if (!unitCode || !perUnit) return undefined
  const perKg = perUnit.div(kilograms[unitCode] ?? 1).toFixed()
  return perKg.includes('.') ? perKg : `${perKg}.0`
}

/** The expenses of a bill as an analytics event takes them: no longer than 99 characters. */
export function getExpenseToSend(expenses: Readonly<Record<string, unknown>>): string {
  const entries = Object.entries(expenses).map(([name, value]) => `${name}: ${value}`)
  return `{${entries.join(', ')}}`.slice(0, 99)
}
