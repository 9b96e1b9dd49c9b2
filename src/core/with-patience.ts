import { after } from './after'
import type { Outcome } from './outcome'

/** Whoever looks for what may exist already waits no longer for an answer than this. */
const patience = 10_000

export const withPatience = <Value>(asked: Promise<Outcome<Value>>): Promise<Outcome<Value>> =>
  Promise.race([asked, after(patience).then((): Outcome<never> => ({ status: 'unanswered' }))])
