/*
 * Checks the money of a bill from the single lot up to the body that is sent. The first two tables
 * cover rounding in lots and in totals, and the last test compares a whole body made from one
 * sample bill. The helpers build lots from bare unit ids, so the numbers in the tables can be
 * reckoned by hand.
 */
import { beforeEach, expect, it } from 'vitest'
import { switchLanguage } from '../../texts/localization'
import { readCommodityPickerModel } from '../records/commodity-picker-model'
import { readUserAgentModel } from '../records/user-agent-model'
import { readUserProfileData } from '../records/user-profile-data'
import { type EZorviPostModel, eZorviPostBody, getBillTotals } from './e-zorvi-post-model'
import { getLotTotal, type LotItem } from './lot-item'

const unit = (id: number) => ({ id, value: `unit ${id}` })

const lot = (weight: number, weightUnit: number, rate: number, priceUnit: number, packets = 1): LotItem => ({
  lotName: '',
  packets,
  weight,
  weightUnit: unit(weightUnit),
  rate,
  priceUnit: unit(priceUnit),
})

// Weight and price may be in different units. One of unit 2 is 100 of unit 3, so the second row is
// 12 × 100 × 25.5 = 30600.
it.each([
  [12, 2, 2500, 2, 30_000],
  [12, 2, 25.5, 3, 30_600],
  [3, 4, 1000, 1, 150],
  [7, 3, 3.5, 4, 0],
  // In binary fractions each a rupee less.
  [15, 3, 8.2, 3, 123],
  [1, 2, 0.29, 3, 29],
])('%d of unit %d at ₹%d for unit %d cost ₹%d', (weight, weightUnit, rate, priceUnit, total) => {
  expect(getLotTotal(lot(weight, weightUnit, rate, priceUnit))).toBe(total)
})

// 2.5 % of 10001 is 250.025, which is rounded up to 251. The last row shows that the payable
// amount may fall below zero: 100 - 120 = -20.
it.each([
  [10_001, 2.5, [], { commission: 251, payable: 9750 }],
  [10_000, 2.5, [], { commission: 250, payable: 9750 }],
  // In binary fractions a rupee more.
  [10_000, 1.1, [], { commission: 110, payable: 9890 }],
  [1000, 5, [30, 0], { commission: 50, deductions: 80, payable: 920 }],
  [100, 0, [70, 50], { commission: 0, deductions: 120, payable: -20 }],
])('of ₹%d, %d %% and the expenses %j are taken off', (value, commissionPercent, amounts, totals) => {
  const expenses = amounts.map((amount, index) => ({ apiKey: `e${index}`, amount }))
  // At ₹1 and with the same unit for weight and price, the lot costs exactly `value`.
  expect(getBillTotals({ lots: [lot(value, 3, 1, 3)], commissionPercent, expenses })).toMatchObject(totals)
})

const names = (name: string) => ({ default_lang: name, hi: `${name} (hi)` })
const district = { city_name: names('Pune'), state_name: names('Maharashtra') }

/**
 * The lots cost 10 × 100 × 25.5 = 25500 and 5 × 2000 = 10000, together 35500. The commission of 2
 * % is 710, with 120 for labour 830 is taken off, and 34670 is left. The packets are only added
 * up, 40 + 20 = 60.
 */
const bill: EZorviPostModel = {
  zorviType: 'कमीशन',
  creatorRole: 'ca',
  creator: readUserProfileData({
    first_name: 'Asha',
    business_name: 'Asha Traders',
    username: '9876543210',
    district,
  })!,
  party: readUserAgentModel({
    user_id: '7',
    first_name: 'Ravi',
    business_name: 'Ravi Farms',
    username: '9876500000',
    location: 'Nashik, Maharashtra',
  }),
  commodity: readCommodityPickerModel({ id: 2, commodity_name: names('Onion') })!,
  date: '2023-03-05',
  truckDetail: 'mh 12 ab 1234',
  lots: [lot(10, 2, 25.5, 3, 40), { ...lot(5, 2, 2000, 2, 20), lotName: 'Red' }],
  commissionPercent: 2,
  expenses: [
    { apiKey: 'labour', amount: 120 },
    { apiKey: 'freight', amount: 0 },
  ],
}

// The commodity and the creator's address are expected in Hindi, so the language has to be set
// before the body is built. The month in the date stays English all the same.
beforeEach(() => switchLanguage('hi'))

it('goes out with texts for all but the expenses, and the commodity as the name of a lot without one', () => {
  // Compares the whole body, so a field that is added to it with a value has to be added here as
  // well.
  expect(eZorviPostBody(bill)).toEqual({
    commission_type: 'कमीशन',
    creator_role: 'ca',
    party_id: '7',
    commodity_id: 2,
    zorvi_date: '05 March 2023',
    truck_detail: 'mh 12 ab 1234',
    total_expenses_value: '830',
    total_packets: '60',
    total_commodities_value: '35500',
    total_payable_amount: '34670',
    creator: {
      name: 'Asha',
      business_name: 'Asha Traders',
      mobile: '9876543210',
      location: 'Pune (hi), Maharashtra (hi)',
    },
    party: { name: 'Ravi', business_name: 'Ravi Farms', mobile: '9876500000', location: 'Nashik, Maharashtra' },
    expenses: { commission_perc: '2.0', commission_amount: 710, labour: 120, freight: 0 },
    lots: [
      {
        name: 'Onion (hi)',
        number_of_packets: '40',
        packet_weight: '10',
        packet_weight_unit: '2',
        price: '25.5',
        price_unit: '3',
        total: '25500',
      },
      {
        name: 'Red',
        number_of_packets: '20',
        packet_weight: '5',
        packet_weight_unit: '2',
        price: '2000',
        price_unit: '2',
        total: '10000',
      },
    ],
  })
})
