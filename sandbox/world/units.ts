import { nameIn } from './name-map'

/** The units of weight, by the codes that posts, orders and both configurations share. */
const units = [
  { id: '1', en: 'Tonne', hi: 'टन' },
  { id: '2', en: 'Quintal', hi: 'क्विंटल' },
  { id: '3', en: 'Kg', hi: 'किलो' },
  { id: '4', en: 'Bag (50 kg)', hi: 'बोरी (50 किलो)' },
]

export const unitNames = (language?: string) =>
  units.map(({ id, ...names }) => ({ id, value: nameIn(names, language) }))

export const isUnit = (code: string) => units.some(({ id }) => id === code)
