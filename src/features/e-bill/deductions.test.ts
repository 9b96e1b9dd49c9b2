import { expect, it } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { Deductions } from './deductions'

const config = readEZorviDynamicDataModel({
  max_commission_perc: 10,
  expense_fields: [{ api_key: 'labour', max_amount_allowed: 500 }, { api_key: 'advance' }],
})

it.each([
  ['10', '500', '', true],
  ['10.01', '', '', false],
  ['', '501', '', false],
  ['', '1,5', '', false],
  ['2,5', '', '', false],
  ['2-', '', '', false],
  ['', '100-', '', false],
  // Without a limit any amount will do.
  ['', '', '90000', true],
])('%s %%, labour %s, advance %s: %s', (percent, labour, advance, isValid) => {
  const deductions = new Deductions(config)
  deductions.percentText.value = percent
  deductions.fields[0]!.text.value = labour
  deductions.fields[1]!.text.value = advance
  expect(deductions.isValid.value).toBe(isValid)
})

it('what is tried out on a copy counts once it is taken over', () => {
  const deductions = new Deductions(config)
  const copy = deductions.copy()
  copy.setPercent(2.5)
  copy.fields[0]!.text.value = '120'
  expect(deductions.expenses.value).toMatchObject([{ amount: 0 }, { amount: 0 }])
  deductions.takeOver(copy)
  expect(deductions.commissionPercent.value).toBe(2.5)
  expect(deductions.expenses.value).toEqual([
    { apiKey: 'labour', amount: 120 },
    { apiKey: 'advance', amount: 0 },
  ])
})
