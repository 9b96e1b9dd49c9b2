import type { DSMasterDataModel } from '../../backend/records/ds-master-data-model'
import { toLatinDigits } from '../../core/digits'
import { toAmount } from '../../core/money'
import { validateEmail } from '../../core/text-checks'
import type { TextKey } from '../../texts/localization'

/** What stands in the form, without blanks around it. Units are told by their codes. */
export interface PostDraft {
  commodity: string
  variety: string
  minPrice: string
  maxPrice: string
  rateUnit: string
  quantity: string
  quantityUnit: string
  /** By the id of its district. */
  place: string
  organisation: string
  contactName: string
  phone: string
  email: string
}

/** "+91 98765-43210" is read as its ten digits; nothing for what has more or fewer. */
export const readPhone = (text: string) =>
  /^(?:\+?91|0)?(\d{10})$/.exec(toLatinDigits(text).replace(/[\s()-]/g, ''))?.[1]

/** What is said to whoever sells, and to whoever buys. */
type Wording = TextKey | readonly [seller: TextKey, buyer: TextKey]

type Bounds = Pick<DSMasterDataModel, 'minRateRange' | 'maxRateRange'>

/** Also when it can't be read: he hasn't typed all of it. */
const isBelow = (one: string, other: string | number) => one !== '' && !toAmount(one)?.gte(toAmount(other) ?? 0)
const isAbove = (one: string, other: string | number) => toAmount(one)?.gt(toAmount(other) ?? 0) === true

const minRateMissing = ['pleaseEnterMinSellingRate', 'pleaseEnterMinBuyingRate'] as const
const minRateWrong = ['pleaseCorrectMinSellingRate', 'pleaseCorrectMinBuyingRate'] as const
const maxRateWrong = ['pleaseCorrectMaxSellingRate', 'pleaseCorrectMaxBuyingRate'] as const
const rateUnitMissing = ['pleaseSelectSellingRateUnit', 'pleaseSelectBuyingRateUnit'] as const

/** The first that holds is what the trader reads. */
const mistakes: readonly [isMade: (draft: PostDraft, bounds: Bounds) => boolean, wording: Wording][] = [
  [({ commodity }) => !commodity, 'errorEmptyCommodityMsg'],
  [({ quantity }) => quantity !== '' && !toAmount(quantity)?.gt(0), 'errorZeroQuantityMsg'],
  [({ quantity, quantityUnit }) => !!quantity && !quantityUnit, 'pleaseSelectUnitForTradeVolume'],
  [({ minPrice, maxPrice }) => !!maxPrice && !minPrice, minRateMissing],
  [({ minPrice }, { minRateRange }) => isBelow(minPrice, minRateRange), minRateWrong],
  [({ maxPrice }, { maxRateRange }) => maxRateRange > 0 && isAbove(maxPrice, maxRateRange), maxRateWrong],
  [({ minPrice, maxPrice }) => isBelow(maxPrice, minPrice), maxRateWrong],
  [({ minPrice, rateUnit }) => !!minPrice && !rateUnit, rateUnitMissing],
  [({ place }) => !place, 'errorEmptyLocationMsg'],
  [({ organisation }) => !organisation, 'errorEmptyOrganisationMsg'],
  [({ contactName }) => !contactName, 'errorEmptyPersonNameMsg'],
  [({ phone }) => !phone, 'errorEmptyPhoneMsg'],
  [({ phone }) => !readPhone(phone), 'errorEmptyValidPhoneMsg'],
  [({ email }) => !!email && !validateEmail(email), 'errorValidEmailMsg'],
]

const wordFor = (wording: Wording, isSupply: boolean): TextKey =>
  typeof wording === 'string' ? wording : wording[isSupply ? 0 : 1]

/** What has to be mended before a post can be published. */
export function findMistake(draft: PostDraft, isSupply: boolean, bounds: Bounds): TextKey | undefined {
  const [, wording] = mistakes.find(([isMade]) => isMade(draft, bounds)) ?? []
  return wording && wordFor(wording, isSupply)
}

/** Why no unit can be chosen for the rate: it belongs to a price. */
export function findMissingRate({ minPrice, maxPrice }: PostDraft, isSupply: boolean): TextKey | undefined {
  if (minPrice) return undefined
  return wordFor(
    maxPrice
      ? ['pleaseEnterMinSellingRateFirst', 'pleaseEnterMinBuyingRateFirst']
      : ['pleaseEnterMinMaxSellingRate', 'pleaseEnterMinMaxBuyingRate'],
    isSupply,
  )
}
