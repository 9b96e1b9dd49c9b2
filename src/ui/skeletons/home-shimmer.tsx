import { getUserRoleEnum } from '../../core/app-preferences'
import { Shimmer } from './shimmer'

const card = 'rounded-xl bg-white p-4 shadow-sm shadow-shadow'

const Heading = () => <Shimmer class="mx-auto mt-2 h-5 w-32 rounded-full" />

/** Up to what a buyer's payments are guaranteed. */
const GuaranteeCard = () => (
  <>
    <Heading />
    <div class={card}>
      <div class="flex justify-between">
        <Shimmer class="size-10" />
        <Shimmer class="h-5 w-28" />
      </div>
      <Shimmer class="mt-8 h-6" />
      <Shimmer class="mt-2 h-5" />
      <Shimmer class="mt-1 h-5" />
      <Shimmer class="mt-1 h-5 w-28" />
    </div>
  </>
)

/** A buyer whom a supplier doesn't know yet. */
const GlobalPoolCard = () => (
  <>
    <Heading />
    <div class={`flex gap-4 ${card}`}>
      <Shimmer class="size-12 rounded-lg" />
      <div class="flex min-w-0 flex-1 flex-col gap-1.5">
        <Shimmer class="mr-14 h-5 rounded-full" />
        <Shimmer class="h-4 rounded-full" />
        <Shimmer class="h-5 rounded-full" />
        <Shimmer class="h-7 w-23 self-end rounded-full" />
      </div>
    </div>
  </>
)

const BannerCard = () => (
  <div class={`flex gap-4 ${card}`}>
    <Shimmer class="size-20" />
    <div class="flex min-w-0 flex-1 flex-col gap-3">
      <Shimmer class="mr-10 h-5" />
      <Shimmer class="h-4" />
      <Shimmer class="h-4" />
    </div>
  </div>
)

/** An invitation to buy, to sell or to book a truck. */
const InvitationCard = () => (
  <div class={card}>
    <Shimmer class="h-6" />
    <Shimmer class="mt-4 h-4" />
    <Shimmer class="mt-6 h-9 w-34 rounded-full" />
  </div>
)

const Figure = () => (
  <div class="flex-1">
    <Shimmer class="h-8" />
    <Shimmer class="mt-1 h-4" />
  </div>
)

/** The home tab while its cards are on the way: what comes first depends on the trader's role. */
export const HomeShimmer = () => (
  <div class="flex flex-col gap-4 p-4">
    {getUserRoleEnum() === 'ca' ? <GuaranteeCard /> : <GlobalPoolCard />}
    <BannerCard />
    <InvitationCard />
    <InvitationCard />
    <InvitationCard />
    <div class="flex gap-2 py-4">
      <Figure />
      <Figure />
      <Figure />
    </div>
  </div>
)
