import { type Amount, toAmount } from '../../core/money'

/** Whether a row may name what is looked for. What it doesn't say ("" or 0) speaks against nothing. */
export const mayBe = <Value extends string | number>(named: Value, wanted: Value) => !named || named === wanted

/** The same of an amount, however it is written. */
export const mayBeAmount = (named: Amount, wanted: string | number) => !named || toAmount(named)?.eq(wanted) === true
