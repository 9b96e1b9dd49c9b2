import { expect, it } from 'vitest'
import { findMissingRate, findMistake, type PostDraft, readPhone } from './post-checks'

const draft: PostDraft = {
  commodity: 'Onion',
  variety: '',
  minPrice: '1800',
  maxPrice: '2000',
  rateUnit: '2',
  quantity: '12.5',
  quantityUnit: '1',
  place: '411',
  organisation: 'Asha Farms',
  contactName: 'Asha',
  phone: '98765-43210',
  email: '',
}
const bounds = { minRateRange: 50, maxRateRange: 5000 }

it.each<[changes: Partial<PostDraft>, seller?: string, buyer?: string]>([
  [{}],
  [{ minPrice: '', maxPrice: '', rateUnit: '', quantity: '', quantityUnit: '' }],
  [{ commodity: '', quantity: '0' }, 'errorEmptyCommodityMsg'],
  [{ quantity: '0' }, 'errorZeroQuantityMsg'],
  [{ quantity: '0.00' }, 'errorZeroQuantityMsg'],
  [{ quantity: '1,5' }, 'errorZeroQuantityMsg'],
  [{ quantity: '12-' }, 'errorZeroQuantityMsg'],
  [{ quantityUnit: '' }, 'pleaseSelectUnitForTradeVolume'],
  [{ minPrice: '' }, 'pleaseEnterMinSellingRate', 'pleaseEnterMinBuyingRate'],
  [{ minPrice: '49.5' }, 'pleaseCorrectMinSellingRate', 'pleaseCorrectMinBuyingRate'],
  [{ minPrice: '1,85' }, 'pleaseCorrectMinSellingRate', 'pleaseCorrectMinBuyingRate'],
  [{ minPrice: '1800-' }, 'pleaseCorrectMinSellingRate', 'pleaseCorrectMinBuyingRate'],
  [{ maxPrice: '2000-' }, 'pleaseCorrectMaxSellingRate', 'pleaseCorrectMaxBuyingRate'],
  [{ maxPrice: '2,00' }, 'pleaseCorrectMaxSellingRate', 'pleaseCorrectMaxBuyingRate'],
  [{ maxPrice: '5000.01' }, 'pleaseCorrectMaxSellingRate', 'pleaseCorrectMaxBuyingRate'],
  [{ maxPrice: '1799.99' }, 'pleaseCorrectMaxSellingRate', 'pleaseCorrectMaxBuyingRate'],
  [{ rateUnit: '' }, 'pleaseSelectSellingRateUnit', 'pleaseSelectBuyingRateUnit'],
  [{ place: '', organisation: '' }, 'errorEmptyLocationMsg'],
  [{ organisation: '' }, 'errorEmptyOrganisationMsg'],
  [{ contactName: '' }, 'errorEmptyPersonNameMsg'],
  [{ phone: '' }, 'errorEmptyPhoneMsg'],
  [{ phone: '98765-4321' }, 'errorEmptyValidPhoneMsg'],
  [{ email: 'asha@' }, 'errorValidEmailMsg'],
])('what is wrong with a post: %j', (changes, seller, buyer = seller) => {
  const changed = { ...draft, ...changes }
  expect([findMistake(changed, true, bounds), findMistake(changed, false, bounds)]).toEqual([seller, buyer])
})

it('any rate will do where the market names no bounds', () => {
  expect(findMistake({ ...draft, maxPrice: '900000' }, true, { minRateRange: 0, maxRateRange: 0 })).toBeUndefined()
})

it.each([
  ['9876543210', '9876543210'],
  ['98765-43210', '9876543210'],
  ['+91 98765 43210', '9876543210'],
  ['09876543210', '9876543210'],
  ['९८७६५४३२१०', '9876543210'],
  ['9198765432', '9198765432'],
  ['98765-4321', undefined],
  ['98765432101', undefined],
  ['phone', undefined],
])('the number %s is read as %s', (text, number) => {
  expect(readPhone(text)).toBe(number)
})

it.each([
  [{}, undefined],
  [{ minPrice: '' }, 'pleaseEnterMinBuyingRateFirst'],
  [{ minPrice: '', maxPrice: '' }, 'pleaseEnterMinMaxBuyingRate'],
])('a unit belongs to a rate: %j', (changes, missing) => {
  expect(findMissingRate({ ...draft, ...changes }, false)).toBe(missing)
})
