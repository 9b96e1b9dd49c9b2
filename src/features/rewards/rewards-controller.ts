/*
 * Holds what the rewards screen shows: one loader for each kind of data and the signal of the
 * selected tab. Calling begin loads the referral data and may move on to the cash-backs; from then
 * on select changes the tab and refreshes what belongs to it. After a payout, showPaidOut corrects
 * the amount at once and leads to the history.
 */
import { signal } from '@preact/signals'
import {
  getCashBacks,
  getRedemptions,
  getReferralSteps,
  getReferredTraders,
  getReward,
} from '../../backend/rest-client/referral'
import { tellSeenRedemptions } from '../../backend/rewards/redemption-creation'
import { getUserRoleEnum } from '../../core/app-preferences'
import { Loadable } from '../../core/loading/loadable'
import { PagedList } from '../../core/loading/paged-list'
import { whenSeen } from '../../core/loading/when-seen'
import { mapOutcome } from '../../core/outcome'
import type { ReferralProps } from '../../navigation/referral-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellFailure } from '../../texts/failure-reason'

export type RewardsTab = 'referral' | 'cashback' | 'history'

const cashBackPageSize = 20

/** What a trader has earned beside his trade: with invitations and, as a buyer, with his payments. */
export class RewardsController {
  /** Cash-backs are for buyers. */
  readonly tabs: readonly RewardsTab[] =
    getUserRoleEnum() === 'ca' ? ['referral', 'cashback', 'history'] : ['referral', 'history']
  readonly tab = signal<RewardsTab>('referral')

  readonly rewards = new Loadable(async (isRenewal) => {
    const outcome = await getReward()
    const earnings = outcome.status === 'done' ? outcome.value : undefined
    const isRefusalExplained = outcome.status === 'refused' && outcome.message !== ''
    // Reported when earnings came or a refusal explained itself, but not for a renewal, which is
    // no new visit.
    if ((earnings || isRefusalExplained) && !isRenewal) {
      sendGlobalEvent('app_refer_now', 'CLICK', { screen: this.screen })
      sendGlobalEvent('app_referral_details_screen', 'PAGE_LOAD', {
        count: earnings && String(earnings.totalReferrals),
        referral_amt: earnings && String(earnings.redeemable ?? 0),
        total_amt: earnings && String(earnings.totalEarnings ?? 0),
      })
    }
    return outcome
  })
  readonly scheme = new Loadable(getReferralSteps)
  readonly earners = new Loadable(getReferredTraders)

  readonly cashBacks = new PagedList(
    async (page, _, isRenewal) => {
      const outcome = await getCashBacks(page)
      // Later pages are told as a message because the rows before them stay on the screen.
      // Renewals fail without one.
      if (page > 1 && !isRenewal) tellFailure(outcome)
      // A page that isn't full is the last. With exactly 40 cash-backs the second page is still
      // full, so a third, empty one ends the list.
      return mapOutcome(outcome, (rows) => ({ rows, isLast: rows.length < cashBackPageSize }))
    },
    // One without an id is known by all that it says.
    {
      firstPage: 1,
      keyOf: (cashBack) => cashBack.cashbackId || JSON.stringify(cashBack),
      // An id of 0 means that there is none. The key is then the row's JSON, which changes with
      // any of its fields, so it can't be used to find the row again after a renewal.
      hasLastingKey: ({ cashbackId }) => cashbackId !== 0,
    },
  )

  readonly history = new Loadable(getRedemptions)

  constructor(private readonly screen: ReferralProps['screen']) {
    whenSeen(this.history, (history = []) => tellSeenRedemptions(history))
  }

  readonly begin = () => {
    // Called directly, since select returns early for the tab that is already selected, and
    // 'referral' is so from the start. The rewards are needed on the other tabs as well.
    this.loadReferrals()
    if (this.screen === 'CashBack' && this.tabs.includes('cashback')) this.select('cashback')
  }

  private loadReferrals() {
    for (const part of [this.rewards, this.scheme, this.earners]) void part.reload()
  }

  /** Each visit to a tab brings it up to date. */
  readonly select = (tab: RewardsTab) => {
    // A tap on the open tab loads nothing again.
    if (tab === this.tab.peek()) return
    this.tab.value = tab
    if (tab === 'referral') this.loadReferrals()
    if (tab === 'cashback') {
      this.cashBacks.expire()
      void this.cashBacks.renew()
    }
    if (tab === 'history') {
      sendGlobalEvent('app_referral_earnings_history_screen', 'PAGE_LOAD')
      void this.history.reload()
    }
  }

  /** Everything that could be redeemed has been, whether the new amount can be had now or not. */
  readonly showPaidOut = () => {
    const rewards = this.rewards.value.peek()
    // A new object, because a signal tells its readers only of a changed value. It is set before
    // the reload, so the old amount can't be redeemed once more while that is under way or if it
    // fails.
    if (rewards) this.rewards.value.value = { ...rewards, redeemable: 0 }
    void this.rewards.reload()
    // With the history already open, select would return without loading, so it is reloaded here.
    if (this.tab.peek() === 'history') void this.history.reload()
    else this.select('history')
  }
}
