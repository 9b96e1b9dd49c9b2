import { Shimmer } from './shimmer'

/** Somebody whom the trader has invited, and what it has earned him. */
export const ReferralShimmer = () => (
  <div class="p-4 pb-6">
    <Shimmer class="mr-4 h-4" />
    <div class="mt-4 flex items-center gap-4">
      <Shimmer class="size-11 rounded-full" />
      <div class="flex flex-1 flex-col gap-1">
        <Shimmer class="h-4" />
        <Shimmer class="h-4" />
      </div>
    </div>
  </div>
)
