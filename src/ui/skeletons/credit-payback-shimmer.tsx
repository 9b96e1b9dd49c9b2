import { Shimmer } from './shimmer'

/** What a trader owes on his credit line, and the field for what he pays back. */
export const CreditPaybackShimmer = () => (
  <div class="flex min-h-full flex-col px-4 pt-6">
    {['w-1/3', 'w-1/2', 'w-2/5'].map((width) => (
      <div key={width} class="mb-4 flex justify-between">
        <Shimmer class={`h-4 ${width}`} />
        <Shimmer class="h-4 w-1/4" />
      </div>
    ))}
    <Shimmer class="mt-11 h-8" />
    <Shimmer class="mt-8 h-4" />
    <Shimmer class="mt-auto h-6" />
    <Shimmer class="my-4 h-10" />
  </div>
)
