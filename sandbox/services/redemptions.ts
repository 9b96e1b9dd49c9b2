/*
 * Lets a trader see what his referrals have earned and redeem it to one of his bank accounts. No
 * balance is stored: it is what earnedBy counts now, less everything redeemed so far, so each
 * redemption pushed to the list lowers it at once. Each route first calls refuseOthers, since the
 * id in the path must be the trader's own.
 */
import { getMapCheckedString } from '../../src/core/json-readers'
import { type Ask, forbidden, languageOf, referralDone, referralRefused, type SandboxService } from '../service'
import { logoOf } from '../world/branches'
import { kept, type Trader, type World } from '../world/world'
import { findOwnAccount } from './bank-accounts'
import { earnedBy, rewardsOf } from './referrals'

interface Redemption {
  traderId: string
  amount: number
  at: number
  holderName: string
  accountNumber: string
  ifscCode: string
}

/**
 * Pushed in order of time, which the history relies on when it reverses the list to show the
 * latest first.
 */
const redemptions = kept(() => [] as Redemption[])

const redemptionsOf = (world: World, { id }: Trader) => redemptions(world).filter(({ traderId }) => traderId === id)

/** Whole rupees that he can have paid out now. */
const getRedeemableAmount = (world: World, trader: Trader) =>
  redemptionsOf(world, trader).reduce((left, { amount }) => left - amount, earnedBy(world, trader))

/** What somebody has earned is nobody else's business. */
function refuseOthers({ trader, params }: Ask) {
  // Throws instead of returning, so callers have no result to check.
  if (params.id !== trader.id) throw forbidden()
}

function getDetails(ask: Ask) {
  refuseOthers(ask)
  const { world, trader } = ask
  const rewards = rewardsOf(world, trader, languageOf(ask))
  return referralDone({
    referral_reward: getRedeemableAmount(world, trader),
    currency_symbol: '₹',
    total_earnings: earnedBy(world, trader),
    total_referrals: rewards.length,
    referral_list: rewards,
  })
}

function redeem(ask: Ask) {
  refuseOthers(ask)
  const { world, trader, body } = ask
  const amount = Number(getMapCheckedString(body, 'amount'))
  const account = findOwnAccount(world, trader, getMapCheckedString(body, 'bank_id'))
  if (!Number.isInteger(amount) || amount < 1) return referralRefused('Please check the amount')
  // With 300 earned and 100 redeemed before, 200 passes and 201 is refused. Redemptions still
  // pending count as well.
  if (amount > getRedeemableAmount(world, trader))
    return referralRefused('You can not redeem more than you have earned')
  if (!account) return referralRefused('Please choose one of your own bank accounts')
  // Copied into the entry, so the history shows the account as it was then, even if it is changed
  // or removed later.
  const { holderName, number, ifscCode } = account
  redemptions(world).push({ traderId: trader.id, amount, at: Date.now(), holderName, accountNumber: number, ifscCode })
  return referralDone({})
}

const timeToBank = 60_000

const showDay = (time: number) =>
  new Date(time).toLocaleDateString('en-IN', {
    day: 'numeric',
    month: 'short',
    year: 'numeric',
    timeZone: 'Asia/Kolkata',
  })

/**
 * No step marks an entry as processed: it is pending for the first 60 seconds after at, and
 * processed from then on.
 */
const historyEntry = ({ amount, at, holderName, accountNumber, ifscCode }: Redemption) => ({
  created_timestamp: showDay(at),
  redeem_status: at + timeToBank <= Date.now() ? 'processed' : 'pending',
  currency: '₹',
  amount,
  redeem_bank_details: {
    account_holder_name: holderName,
    account_number: accountNumber,
    ifsc: ifscCode,
    bank_logo: logoOf(ifscCode),
  },
})

export const redemptionServices: SandboxService = {
  signedIn: {
    'GET APP /refer/details/:id': getDetails,
    'POST APP /redeem/create/:id': redeem,
    'GET APP /redeem/history/:id': (ask) => {
      refuseOthers(ask)
      return referralDone(redemptionsOf(ask.world, ask.trader).map(historyEntry).reverse())
    },
  },
}
