import { nameMap } from './name-map'

const categories = {
  vegetables: { en: 'Vegetables', hi: 'सब्ज़ियाँ' },
  fruits: { en: 'Fruits', hi: 'फल' },
  grains: { en: 'Grains and pulses', hi: 'अनाज और दालें' },
}

export interface Commodity {
  id: number
  category: keyof typeof categories
  en: string
  hi: string
  /** Rupees per quintal in an ordinary week. */
  rate: number
  picture: string
}

const rows: [Commodity['id'], Commodity['category'], en: string, hi: string, rate: number, picture: string][] = [
  [1, 'vegetables', 'Potato', 'आलू', 1400, 'potato'],
  [2, 'vegetables', 'Onion', 'प्याज़', 2100, 'onion'],
  [3, 'vegetables', 'Tomato', 'टमाटर', 1800, 'tomato'],
  [4, 'vegetables', 'Garlic', 'लहसुन', 9500, 'garlic'],
  [5, 'vegetables', 'Ginger', 'अदरक', 6200, 'ginger'],
  [6, 'vegetables', 'Green Chilli', 'हरी मिर्च', 3600, 'green-chilli'],
  [7, 'vegetables', 'Cauliflower', 'फूलगोभी', 1600, 'cauliflower'],
  [8, 'vegetables', 'Cabbage', 'पत्तागोभी', 1100, 'cabbage'],
  [9, 'vegetables', 'Brinjal', 'बैंगन', 1500, 'brinjal'],
  [10, 'vegetables', 'Okra', 'भिंडी', 2600, 'okra'],
  [11, 'vegetables', 'Carrot', 'गाजर', 1900, 'carrot'],
  [12, 'fruits', 'Banana', 'केला', 1700, 'banana'],
  [13, 'fruits', 'Apple', 'सेब', 8200, 'apple'],
  [14, 'fruits', 'Mango', 'आम', 5400, 'mango'],
  [15, 'fruits', 'Pomegranate', 'अनार', 9800, 'pomegranate'],
  [16, 'fruits', 'Orange', 'संतरा', 4300, 'orange'],
  [17, 'fruits', 'Grapes', 'अंगूर', 6100, 'grapes'],
  [18, 'fruits', 'Watermelon', 'तरबूज़', 1200, 'watermelon'],
  [19, 'grains', 'Wheat', 'गेहूँ', 2450, 'wheat'],
  [20, 'grains', 'Rice', 'चावल', 3900, 'rice'],
  [21, 'grains', 'Maize', 'मक्का', 2200, 'maize'],
  [22, 'grains', 'Bajra', 'बाजरा', 2500, 'bajra'],
  [23, 'grains', 'Gram', 'चना', 5600, 'gram'],
  [24, 'grains', 'Soybean', 'सोयाबीन', 4400, 'soybean'],
  [25, 'grains', 'Mustard', 'सरसों', 5700, 'mustard'],
]

export const commodities: readonly Commodity[] = rows.map(([id, category, en, hi, rate, picture]) => ({
  id,
  category,
  en,
  hi,
  rate,
  picture,
}))

export const commodityWithId = (id: number) => commodities.find((commodity) => commodity.id === id)

/** A commodity as it stands in profiles, parties and the master list. */
export const commodityItem = (commodity: Commodity) => ({
  id: commodity.id,
  category_name: nameMap(categories[commodity.category]),
  commodity_name: nameMap(commodity),
  url: `/pages/pictures/commodities/${commodity.picture}.svg`,
})
