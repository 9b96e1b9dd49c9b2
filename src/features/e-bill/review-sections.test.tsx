/*
 * Renders the breakup of a small commission bill and compares its figures from top to bottom, with
 * and without a step for expenses and with and without a commission.
 */
import { render } from 'preact'
import { beforeEach, expect, it } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { readUserProfileData } from '../../backend/records/user-profile-data'
import { AppPreferences } from '../../core/app-preferences'
import { switchLanguage } from '../../texts/localization'
import { EZorviDraft } from './e-zorvi-draft'
import { Breakup } from './review-sections'

const kilogram = { id: 3, value: 'Kg' }

beforeEach(() => switchLanguage('en'))

// The figures are packets, goods, deductions if they have a row, and the sum to pay. As the whole
// list is compared, a row too many fails as well.
it.each([
  ['a step for expenses', true, 0, ['1', '₹1,000', '₹0', '₹1,000']],
  ['a step for expenses', true, 2.5, ['1', '₹1,000', '-₹25', '₹975']],
  ['no such step', false, 0, ['1', '₹1,000', '₹1,000']],
  // Whatever is taken off has its line, or nobody could follow the sum.
  ['no such step', false, 2.5, ['1', '₹1,000', '-₹25', '₹975']],
])('a bill with %s adds up as it is read (%s, %d %%)', (_, isAllowed, percent, figures) => {
  AppPreferences.userRole = 'ca'
  const draft = new EZorviDraft('commission', {
    config: readEZorviDynamicDataModel({ commission_expense_allowed: isAllowed }),
    creator: readUserProfileData({ user_id: '1' })!,
  })
  // 10 Kg at ₹100 per Kg make ₹1,000; 2.5 % of that is ₹25, which leaves ₹975.
  draft.addLot({ lotName: '', packets: 1, weight: 10, weightUnit: kilogram, rate: 100, priceUnit: kilogram })
  draft.deductions.setPercent(percent)
  const page = document.createElement('section')
  render(<Breakup draft={draft} />, page)
  expect([...page.querySelectorAll('dd')].map(({ textContent }) => textContent)).toEqual(figures)
})
