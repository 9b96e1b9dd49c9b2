import { Shimmer } from '../../ui/skeletons/shimmer'

const Lines = () => (
  <div class="flex flex-1 flex-col gap-2">
    <Shimmer class="h-4 w-full" />
    <Shimmer class="h-4 w-full" />
  </div>
)

/** Stands on the KYC page until its status is known. */
export const KycSkeleton = () => (
  <div class="flex flex-col gap-8 p-4">
    <Lines />
    {[1, 2, 3].map((step) => (
      <div key={step} class="flex items-center gap-4">
        <Shimmer class="size-12 rounded-full" />
        <Lines />
      </div>
    ))}
    <Lines />
  </div>
)
