import { signal } from '@preact/signals'
import { beforeEach, expect, it } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import type { LotItem } from '../../backend/e-bill/lot-item'
import { switchLanguage } from '../../texts/localization'
import { LotForm } from './lot-form'

const units = [
  { id: 1, value: 'Tonne' },
  { id: 2, value: 'Quintal' },
  { id: 3, value: 'Kg' },
]
const config = readEZorviDynamicDataModel({ quantity_units: units, max_lot_name_digit: 5 })

type Texts = [lotName: string, packets: string, weight: string, rate: string]

const noLots = signal<readonly LotItem[]>([])

function fillIn([lotName, packets, weight, rate]: Texts, form = new LotForm(config, noLots)) {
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
  ['', '2', '12.', '25.', { weight: 'Not a valid weight value' }],
  ['', '2', '12-', '25,', { weight: 'Not a valid weight value', rate: 'Not a valid Rate value' }],
  ['', '2', '', '0', { weight: 'Not a valid weight value', rate: 'Not a valid Rate value' }],
])('"%s", %s packets, weight %s, rate %s: %j', (lotName, packets, weight, rate, faults) => {
  const form = fillIn([lotName, packets, weight, rate])
  expect(form.isComplete.value).toBe(Object.keys(faults).length === 0)
  form.showFaults()
  const shown = Object.entries(form.errors).flatMap(([name, { value }]) => (value ? [[name, value]] : []))
  expect(Object.fromEntries(shown)).toEqual(faults)
})

it.each<[...Texts, isEmpty: boolean]>([
  ['Small', '', '', '', true],
  ['', '0', '', '0.', true],
  ['', '', '12-', '', false],
  ['', '', '', '0.01', false],
])('"%s", %s packets, weight %s, rate %s is no lot yet: %s', (lotName, packets, weight, rate, isEmpty) => {
  expect(fillIn([lotName, packets, weight, rate]).isEmpty.value).toBe(isEmpty)
})

it('the first lot begins in quintals at a rate per kilogram, else in the first unit there is', () => {
  const { weightUnit, priceUnit } = new LotForm(config, noLots)
  expect([weightUnit.value.value, priceUnit.value.value]).toEqual(['Quintal', 'Kg'])
  const [tonne] = units
  expect(new LotForm({ ...config, units: [tonne!] }, noLots).priceUnit.value).toEqual(tonne)
})

it('a further lot is weighed and priced like the one before, not like one that was given up', () => {
  const lots = signal<readonly LotItem[]>([])
  const form = fillIn(['', '1', '500', '2500'], new LotForm(config, lots))
  const [tonne, quintal, kilogram] = units
  form.choose('weightUnit', kilogram!)
  form.choose('priceUnit', quintal!)
  lots.value = [form.lot.value]
  form.clear()
  expect(fillIn(['', '1', '500', '2500'], form).total.value).toBe(12_500)
  form.choose('weightUnit', tonne!)
  form.clear()
  expect([form, new LotForm(config, lots)].map(({ weightUnit }) => weightUnit.value)).toEqual([kilogram, kilogram])
})

it('until something is typed or chosen, a further lot has the units that the one before has now', () => {
  const lots = signal<readonly LotItem[]>([])
  const form = fillIn(['', '1', '500', '2500'], new LotForm(config, lots))
  const stop = form.follow()
  const [tonne, quintal, kilogram] = units
  const { lot } = form
  const correct = (weightUnit: typeof tonne) => {
    lots.value = [{ ...lot.peek(), weightUnit: weightUnit! }]
    return form.weightUnit.value
  }
  expect(correct(tonne)).toEqual(quintal)
  form.clear()
  expect(correct(kilogram)).toEqual(kilogram)
  form.texts.weight.value = '400'
  expect(correct(tonne)).toEqual(kilogram)
  form.texts.weight.value = ''
  form.choose('priceUnit', kilogram!)
  expect(correct(quintal)).toEqual(kilogram)
  form.clear()
  expect(correct(tonne)).toEqual(tonne)
  stop()
})

it('a lot that is corrected comes with what was entered, and is itself left alone', () => {
  const lot = fillIn(['Red', '3', '12', '250']).lot.value
  const form = new LotForm(config, noLots, lot)
  expect(form.lot.value).toEqual(lot)
  form.texts.weight.value = '13'
  expect([form.total.value, lot.weight]).toEqual([325_000, 12])
})
