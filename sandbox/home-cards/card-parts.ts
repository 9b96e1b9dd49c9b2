import type { JsonMap } from '../../src/core/json-readers'
import { getFormattedAmount } from '../../src/core/money'
import type { Commodity } from '../world/commodities'
import type { Trader, World } from '../world/world'

/** For whom the cards are written. */
export interface Reader {
  world: World
  trader: Trader
  isFarmer: boolean
  isManagedClient: boolean
  /** Texts come in Hindi or, for every other language, in English. */
  say: (en: string, hi: string) => string
  nameOf: (commodity: Commodity) => string
}

export type Card = (reader: Reader) => JsonMap

export const isBuyer = ({ trader }: Reader) => trader.role === 'ca'

export const pictureAt = (name: string) => `/pages/pictures/home/${name}.svg`

/** The keys of a picture, which begin with its name in the card. */
export const picture = (name: string, width: number, height: number, key = 'image') => ({
  [key]: pictureAt(name),
  [`${key}_type`]: 'SVG',
  [`${key}_width`]: width,
  [`${key}_height`]: height,
})

export const leadTo = (route: string, value?: object | string) => ({
  event: 'app_home_card',
  event_value_map: { landing_page: route },
  route,
  ...(value && { value: typeof value === 'string' ? value : JSON.stringify(value) }),
})

export const rupees = (amount: number) => `₹${getFormattedAmount(amount)}`
