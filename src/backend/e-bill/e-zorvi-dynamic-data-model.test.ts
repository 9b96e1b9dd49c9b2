/*
 * Gives raw maps to the reader of the bill settings and checks its defaults, its number parsing,
 * the order of expenses and the choice of units.
 */
import { expect, it } from 'vitest'
import { readEZorviDynamicDataModel } from './e-zorvi-dynamic-data-model'

it('has a value for all that the back end leaves out', () => {
  expect(readEZorviDynamicDataModel({})).toMatchObject({
    maxLots: 20,
    maxLotNameLength: 20,
    maxPackets: 4,
    units: [],
    expenses: [],
    maxCommissionPercent: 10.5,
    isCommissionExpenseAllowed: false,
    isTutorialAllowed: false,
  })
})

it.each([
  [{ max_commission_perc: 10 }, { maxCommissionPercent: 10 }],
  [{ max_commission_perc: '7.5' }, { maxCommissionPercent: 7.5 }],
  [
    { max_commission_perc: 'ten', max_lot_allowed: 5 },
    { maxCommissionPercent: 10.5, maxLots: 5 },
  ],
  [
    { expense_fields: [{ index: 3, title: 'c' }, { index: 1, title: 'a' }, 'b', { index: 2, title: 'b' }] },
    { expenses: [{ title: 'a' }, { title: 'b' }, { title: 'c' }] },
  ],
  // Nobody knows how much a box holds.
  [
    {
      quantity_units: [
        { id: 3, value: 'Kg' },
        { id: 5, value: 'Box' },
        { id: 2, value: 'Quintal' },
      ],
    },
    { units: [{ value: 'Kg' }, { value: 'Quintal' }] },
  ],
])('reads %j', (sent, expected) => {
  // Only the named fields are compared, but arrays must agree in length. So the stray 'b' among
  // the expenses and the box among the units must really be gone, and the indexes 3, 1, 2 must
  // come out as 1, 2, 3.
  expect(readEZorviDynamicDataModel(sent)).toMatchObject(expected)
})
