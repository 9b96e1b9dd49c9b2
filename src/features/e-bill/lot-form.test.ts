import { beforeEach, expect, it } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { switchLanguage } from '../../texts/localization'
import { LotForm } from './lot-form'

const units = [
  { id: 1, value: 'Tonne' },
  { id: 2, value: 'Quintal' },
  { id: 3, value: 'Kg' },
]
const config = readEZorviDynamicDataModel({ quantity_units: units, max_lot_name_digit: 5 })

type Texts = [lotName: string, packets: string, weight: string, rate: string]

function fillIn([lotName, packets, weight, rate]: Texts) {
  const form = new LotForm(config)
  Object.entries({ lotName, packets, weight, rate }).forEach(([name, text]) => {
    form.texts[name as keyof typeof form.texts].value = text
  })
  return form
}

beforeEach(() => switchLanguage('en'))

it.each<[...Texts, faults: Record<string, string>]>([
  ['', '4', '12', '25.5', {}],
  ['Small', '1', '1', '0.01', {}],
  ['Large ', '1', '1', '1', {}],
  ['Larger', '1', '1', '1', { lotName: 'Maximum: 5' }],
  ['', '5', '12', '25', { packets: 'Maximum: 4' }],
  ['', '', '12', '25', { packets: 'Add the number of packets' }],
  ['', '2', '', '0', { weight: 'Not a valid weight value', rate: 'Not a valid Rate value' }],
])('"%s", %s packets, weight %s, rate %s: %j', (lotName, packets, weight, rate, faults) => {
  const form = fillIn([lotName, packets, weight, rate])
  expect(form.isComplete.value).toBe(Object.keys(faults).length === 0)
  form.showFaults()
  const shown = Object.entries(form.errors).flatMap(([name, { value }]) => (value ? [[name, value]] : []))
  expect(Object.fromEntries(shown)).toEqual(faults)
})

it('begins in quintals at a rate per kilogram, else in the first unit there is', () => {
  const { weightUnit, priceUnit } = new LotForm(config)
  expect([weightUnit.value.value, priceUnit.value.value]).toEqual(['Quintal', 'Kg'])
  const [tonne] = units
  expect(new LotForm({ ...config, units: [tonne!] }).priceUnit.value).toEqual(tonne)
})

it('a lot that is corrected comes with what was entered, and is itself left alone', () => {
  const lot = fillIn(['Red', '3', '12', '250']).lot.value
  const form = new LotForm(config, lot)
  expect(form.lot.value).toEqual(lot)
  form.texts.weight.value = '13'
  expect([form.total.value, lot.weight]).toEqual([325_000, 12])
})
