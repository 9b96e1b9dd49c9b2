import { Shimmer } from './shimmer'

/** The trader's own profile: who he is, his commodities, and what he can do there. */
export const ProfileShimmer = () => (
  <div class="flex flex-col items-center pt-4">
    <Shimmer class="size-24 rounded-full" />
    <Shimmer class="mt-4 h-4 w-1/3" />
    <Shimmer class="mt-3 h-3 w-1/2" />
    <div class="mt-3 flex w-full justify-center gap-2">
      <Shimmer class="h-3 w-1/3" />
      <Shimmer class="h-3 w-1/3" />
    </div>
    <Shimmer class="mt-11 h-6 w-1/2" />
    <div class="mt-8 flex w-full justify-between px-4">
      <Shimmer class="h-3.5 w-1/4" />
      <Shimmer class="h-3.5 w-1/4" />
    </div>
    <div class="mt-8 mb-10 flex w-full gap-4 overflow-hidden px-2">
      {[1, 2, 3, 4, 5, 6].map((commodity) => (
        <div key={commodity} class="w-1/5 shrink-0">
          <Shimmer class="aspect-square rounded-full" />
          <Shimmer class="mt-4 h-3.5" />
        </div>
      ))}
    </div>
    {Array.from({ length: 10 }, (_, row) => (
      <div key={row} class="flex w-full items-center gap-4 px-4 py-3">
        <Shimmer class="size-12 rounded-full" />
        <div class="flex flex-1 flex-col gap-2">
          <Shimmer class="h-4" />
          <Shimmer class="h-4" />
        </div>
      </div>
    ))}
  </div>
)
