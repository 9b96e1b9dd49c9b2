import { goodsNames } from './goods-names'
import { nameIn } from './name-map'

/** The units of weight, by the codes that posts, orders and both configurations share. */
const units = [
  { id: '1', name: 'Tonne' },
  { id: '2', name: 'Quintal' },
  { id: '3', name: 'Kg' },
  { id: '4', name: 'Bag (50 kg)' },
]

export const unitNames = (language?: string) =>
  units.map(({ id, name }) => ({ id, value: nameIn(goodsNames(name), language) }))

export const isUnit = (code: string) => units.some(({ id }) => id === code)
