import { expect, test, vi } from 'vitest'
import { sendGlobalEvent } from '../../platform/analytics'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendLotEvent } from './lot-event'

vi.mock('../../platform/analytics')

const units = ['Tonne', 'Quintal', 'Kg', 'Bag'].map((value, index) => ({ id: index + 1, value }))
const [tonne, quintal, kilogram, bag] = units
const draft = { setup: { config: { units } } } as EZorviDraft

test.each([
  [tonne, quintal, '12000 Kg', '25.0/Kg'],
  [kilogram, tonne, '12 Kg', '2.5/Kg'],
  [bag, bag, '12 Kg', '2500.0/Kg'],
])('12 %o at 2500 for a %o are told as %s at %s', (weightUnit, priceUnit, weight, rate) => {
  const lot = { lotName: '', packets: 1, weight: 12, weightUnit: weightUnit!, rate: 2500, priceUnit: priceUnit! }
  sendLotEvent(lot, draft)
  expect(vi.mocked(sendGlobalEvent).mock.lastCall?.[2]).toMatchObject({ weight, rate })
})
