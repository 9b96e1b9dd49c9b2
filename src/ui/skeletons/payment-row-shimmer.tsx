import { Shimmer } from './shimmer'

/** One payment while its list, or the next page of it, is on the way. */
export const PaymentRowShimmer = () => (
  <div class="mb-1 bg-white p-4">
    <div class="flex justify-between">
      <Shimmer class="h-4 w-20 rounded-full" />
      <Shimmer class="h-4 w-16 rounded-full" />
    </div>
    <div class="mt-4 flex items-center gap-4">
      <Shimmer class="size-12 rounded-full" />
      <div class="flex min-w-0 flex-1 flex-col gap-2">
        <Shimmer class="h-4 w-2/3 rounded-full" />
        <Shimmer class="h-3.5 w-1/2 rounded-full" />
      </div>
      <Shimmer class="h-5 w-20 rounded-full" />
    </div>
  </div>
)
