import { dayLength } from '../../src/core/day-length'

/** How far back the demo's business goes: no round number, or all orders would be of one hour. */
export const demoSpan = 177 * dayLength

/** The moment as a clock in India shows it, without a zone. */
export const indianTimeOf = (time: number) => new Date(time + 5.5 * 3_600_000).toISOString().slice(0, 23)

/** The day in India, as yyyy-MM-dd. */
export const dayOf = (time: number) => indianTimeOf(time).slice(0, 10)
