/*
 * Renders the referral tab and a single reward card into detached elements and checks their text,
 * with data from the sandbox and from the real reader of the back end's answer.
 */
import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { readReferralRewardDataModel } from '../../backend/rewards/referral-models'
import { AppPreferences } from '../../core/app-preferences'
import { switchLanguage } from '../../texts/localization'
import { RewardCard } from './reward-card'
import { RewardsController } from './rewards-controller'
import { tabContents } from './tab-contents'

test.each([0, 2])(
  'whoever has invited %i sees each of them, also where home has told another number',
  async (count) => {
    await switchLanguage('en')
    const sandbox = createSandbox()
    vi.stubGlobal('fetch', sandbox.fetch)
    const trader = await sandbox.call('POST', 'traders', { mobile: '9500000000', role: 'la', referrals: count })
    // The stored count is wrong on purpose: 2 where nobody was invited and 0 where two were. The
    // tab has to go by the list that it has loaded.
    Object.assign(AppPreferences, { apiToken: trader.token, userId: trader.user_id, referralCount: 2 - count })
    const controller = new RewardsController('profile')
    await controller.rewards.reload()
    const page = document.createElement('div')
    render(<tabContents.referral controller={controller} />, page)
    expect(page.querySelectorAll('[data-testid=itemReward]')).toHaveLength(count)
    // The scheme with its earners appears only for an empty list.
    expect(page.textContent?.includes('People who are earning')).toBe(count === 0)
  },
)

test.each([
  [{ earned: 100 }, '₹100'],
  [{ earned: 0 }, '₹0'],
  [{}, '--'],
])('what somebody of whom the back end says %j has earned him is %s', async (sent, amount) => {
  await switchLanguage('en')
  // Read by the same function as a real answer, so a missing `earned` stays distinct from 0 all
  // the way to the card.
  const [reward] = readReferralRewardDataModel({ referral_list: [{ name: 'Anil', ...sent }] }).rewards
  const page = document.createElement('ul')
  render(<RewardCard reward={reward!} currency="₹" />, page)
  expect(page.textContent).toContain(`Earned${amount}`)
})
