import { Shimmer } from './shimmer'

/** One order card while its list, or the next page of it, is on the way. */
export const OrderRowShimmer = () => (
  <div class="mt-2 bg-white p-4">
    <div class="flex justify-between">
      <Shimmer class="h-4 w-20 rounded-full" />
      <Shimmer class="h-4 w-24 rounded-full" />
    </div>
    <div class="mt-4 flex gap-3">
      <Shimmer class="size-26 rounded-lg" />
      <div class="flex min-w-0 flex-1 flex-col justify-between">
        <Shimmer class="h-5 w-2/3 rounded-full" />
        <Shimmer class="h-3.5 w-full rounded-full" />
        <Shimmer class="h-3.5 w-full rounded-full" />
        <Shimmer class="h-3.5 w-1/2 rounded-full" />
      </div>
    </div>
    <div class="mt-4 flex items-center gap-4">
      <Shimmer class="size-11 rounded-full" />
      <Shimmer class="h-4 w-1/2 rounded-full" />
    </div>
  </div>
)
