/*
 * Checks how the chart's step is rounded and which days become points of the chart.
 */
import { expect, test } from 'vitest'
import { readPriceTrend } from '../../backend/mandi-rates/price-trend'
import { getChartDays, getChartStep } from './chart-points'

// The limits apply to the truncated quarter: 2003 gives 500 and a step of 500, but 2004 gives 501
// and a step of 1000. From 40,000,000 on, the quarter itself is the step.
test.each([
  [0, 100],
  [399, 100],
  [400, 500],
  [2003, 500],
  [2004, 1000],
  [9800, 2500],
  [10_000, 5000],
  [39_999, 10_000],
  [40_000, 100_000],
  [40_000_000, 10_000_000],
  [44_000_000, 11_000_000],
])('a highest price of %i gives steps of %i', (highestPrice, step) => {
  expect(getChartStep(highestPrice)).toBe(step)
})

test('the chart begins with the oldest day, and a day that cannot be read does not pull it down', () => {
  const rates = readPriceTrend({
    data: [
      { arrival_date: '2024-03-05', cost: '1500-2000', modal_price: 1800 },
      { arrival_date: '2024-03-04', cost: '1500-2000', modal_price: 'NA' },
      { arrival_date: 'unknown', cost: '1500-9000', modal_price: '1800' },
      { arrival_date: '2024-03-02', cost: '1000', modal_price: '1000', price_trend: 'decreasing' },
    ],
  })
  // The reader keeps all four rows; getChartDays drops two.
  expect(rates).toHaveLength(4)
  // The highest price left is 2000, so a step is 500 and 1800 stands at 3.6. The 9000 of the
  // undated row would have made it 2500.
  expect(getChartDays(rates)).toMatchObject([
    { arrivalDate: '2024-03-02', isFalling: true, steps: { min: 2, modal: 2, max: 2 } },
    { arrivalDate: '2024-03-05', isFalling: false, steps: { min: 3, modal: 3.6, max: 4 } },
  ])
})
