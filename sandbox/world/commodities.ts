/*
 * Holds the goods that traders deal in, written as short rows and turned once, on loading, into
 * objects with their names. Orders and traders refer to them by id, and the rate is the base from
 * which the demo's orders get their amounts.
 */
import { goodsNames } from './goods-names'
import { type Names, nameMap } from './name-map'

/**
 * The keys type the category of each row; the English texts are what goodsNames is asked for.
 */
const categories = {
  vegetables: 'Vegetables',
  fruits: 'Fruits',
  grains: 'Grains and pulses',
}

export interface Commodity extends Names {
  id: number
  category: keyof typeof categories
  /** Rupees per quintal in an ordinary week. */
  rate: number
  /**
   * A file name without its ending: green-chilli becomes
   * /pages/pictures/commodities/green-chilli.svg.
   */
  picture: string
}

/**
 * Ids have to be unique, as a lookup takes the first match. Id 1 has to exist, because a demo
 * order falls back to it when its two sides share no goods.
 */
const rows: [Commodity['id'], Commodity['category'], name: string, rate: number, picture: string][] = [
  [1, 'vegetables', 'Potato', 1400, 'potato'],
  [2, 'vegetables', 'Onion', 2100, 'onion'],
  [3, 'vegetables', 'Tomato', 1800, 'tomato'],
  [4, 'vegetables', 'Garlic', 9500, 'garlic'],
  [5, 'vegetables', 'Ginger', 6200, 'ginger'],
  [6, 'vegetables', 'Green Chilli', 3600, 'green-chilli'],
  [7, 'vegetables', 'Cauliflower', 1600, 'cauliflower'],
  [8, 'vegetables', 'Cabbage', 1100, 'cabbage'],
  [9, 'vegetables', 'Brinjal', 1500, 'brinjal'],
  [10, 'vegetables', 'Okra', 2600, 'okra'],
  [11, 'vegetables', 'Carrot', 1900, 'carrot'],
  [12, 'fruits', 'Banana', 1700, 'banana'],
  [13, 'fruits', 'Apple', 8200, 'apple'],
  [14, 'fruits', 'Mango', 5400, 'mango'],
  [15, 'fruits', 'Pomegranate', 9800, 'pomegranate'],
  [16, 'fruits', 'Orange', 4300, 'orange'],
  [17, 'fruits', 'Grapes', 6100, 'grapes'],
  [18, 'fruits', 'Watermelon', 1200, 'watermelon'],
  [19, 'grains', 'Wheat', 2450, 'wheat'],
  [20, 'grains', 'Rice', 3900, 'rice'],
  [21, 'grains', 'Maize', 2200, 'maize'],
  [22, 'grains', 'Bajra', 2500, 'bajra'],
  [23, 'grains', 'Gram', 5600, 'gram'],
  [24, 'grains', 'Soybean', 4400, 'soybean'],
  [25, 'grains', 'Mustard', 5700, 'mustard'],
]

export const commodities: readonly Commodity[] = rows.map(([id, category, name, rate, picture]) => ({
  id,
  category,
  ...goodsNames(name),
  rate,
  picture,
}))

/**
 * Gives undefined for an unknown id.
 */
export const commodityWithId = (id: number) => commodities.find((commodity) => commodity.id === id)

/** A commodity as it stands in profiles, parties and the master list. */
export const commodityItem = (commodity: Commodity) => ({
  id: commodity.id,
  category_name: nameMap(goodsNames(categories[commodity.category])),
  commodity_name: nameMap(commodity),
  url: `/pages/pictures/commodities/${commodity.picture}.svg`,
})
