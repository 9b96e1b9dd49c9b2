import { Shimmer } from './shimmer'

/** What truck booking is: a film, three steps, four advantages. */
export const TruckBookingIntroShimmer = () => (
  <div class="flex flex-col px-4">
    <Shimmer class="mt-4 h-10" />
    <Shimmer class="my-4 aspect-2/1" />
    <Shimmer class="mx-auto my-3 h-5 w-1/2" />
    <div class="flex justify-center gap-8">
      {[1, 2, 3].map((step) => (
        <div key={step} class="mt-4">
          <Shimmer class="size-12 rounded-full" />
          <Shimmer class="mt-4 h-2.5 w-12" />
        </div>
      ))}
    </div>
    <Shimmer class="mt-6 mb-3 h-5 w-1/2" />
    {[1, 2, 3, 4].map((advantage) => (
      <div key={advantage} class="flex gap-8 p-2">
        <Shimmer class="size-4 rounded-full" />
        <Shimmer class="h-4 w-2/3" />
      </div>
    ))}
  </div>
)

/** One booking of a truck while its list, or the next page of it, is on the way. */
export const TruckRequestsItemShimmer = () => (
  <div class="mt-4 flex flex-col gap-2 bg-white p-4">
    <div class="flex justify-between">
      <Shimmer class="h-4 w-30" />
      <Shimmer class="h-4 w-30" />
    </div>
    <div class="flex gap-2">
      <Shimmer class="size-20" />
      <div class="flex flex-1 flex-col justify-between">
        <Shimmer class="h-4" />
        <Shimmer class="h-4" />
        <Shimmer class="h-4" />
        <Shimmer class="h-4" />
      </div>
    </div>
    <Shimmer class="mt-1 h-4 w-1/2" />
    <Shimmer class="h-8" />
    <Shimmer class="h-8" />
  </div>
)
