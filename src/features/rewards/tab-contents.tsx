import { Landmark, type LucideIcon, ReceiptIndianRupee } from 'lucide-preact'
import type { ComponentType } from 'preact'
import { getString } from '../../texts/localization'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { ReferralShimmer } from '../../ui/skeletons/referral-shimmer'
import { CashBackItem } from './cash-back-item'
import { RedemptionItem } from './redemption-item'
import { RewardCard } from './reward-card'
import type { RewardsController, RewardsTab } from './rewards-controller'
import { SchemeView } from './scheme-view'

interface Props {
  controller: RewardsController
}

const Nothing = ({ icon: Icon, text }: { icon: LucideIcon; text: string }) => (
  <div class="flex flex-col items-center gap-4 px-8 py-16 text-center">
    <span class="flex size-24 items-center justify-center rounded-full bg-ground text-ink-soft">
      <Icon size={40} strokeWidth={1.5} />
    </span>
    <p class="subTitle1_16ptRegular text-ink-soft">{text}</p>
  </div>
)

/** Whom the trader has invited; before that, what an invitation brings. */
const Referrals = ({ controller }: Props) => {
  const { rewards, currencySymbol } = controller.rewards.value.value!
  if (rewards.length === 0) return <SchemeView controller={controller} />
  return (
    <ul class="flex flex-col gap-4 p-4">
      {rewards.map((reward, index) => (
        <RewardCard key={index} reward={reward} currency={currencySymbol} />
      ))}
    </ul>
  )
}

const CashBacks = ({ controller }: Props) => (
  <PagedListView
    list={controller.cashBacks}
    skeleton={<ReferralShimmer />}
    empty={<Nothing icon={ReceiptIndianRupee} text={getString('cashBackEmptyMsg')} />}
    class="pb-8"
  >
    {(cashBack) => <CashBackItem cashBack={cashBack} />}
  </PagedListView>
)

const History = ({ controller }: Props) => (
  <LoadStateView
    source={controller.history}
    skeleton={Array.from({ length: 4 }, () => <ReferralShimmer />)}
    empty={<Nothing icon={Landmark} text={getString('allYourEarningsWillAppearHere')} />}
  >
    {(redemptions) => (
      <ul class="pb-8">
        {redemptions.map((redemption, index) => (
          <RedemptionItem key={redemptions.length - index} redemption={redemption} />
        ))}
      </ul>
    )}
  </LoadStateView>
)

export const tabContents: Record<RewardsTab, ComponentType<Props>> = {
  referral: Referrals,
  cashback: CashBacks,
  history: History,
}
