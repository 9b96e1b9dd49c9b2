import { Shimmer, ShimmerFrame } from './shimmer'

/** A post of the feed, with its price and its call button on a tinted foot. */
export const PostCardShimmer = () => (
  <div class="m-2.5 overflow-hidden rounded-lg bg-white" data-testid="cv_ds_shimmer">
    <div class="flex flex-col gap-2.5 px-3 py-4">
      <Shimmer class="h-5 w-1/2 rounded-full" />
      <Shimmer class="h-4 w-2/3 rounded-full" />
      <Shimmer class="h-4 w-2/3 rounded-full" />
    </div>
    <div class="flex items-center justify-between bg-line px-3 py-2.5">
      <div class="flex flex-col gap-2">
        <Shimmer isReversed class="h-4 w-18 rounded-full" />
        <Shimmer isReversed class="h-4 w-18 rounded-full" />
      </div>
      <Shimmer isReversed class="size-10 rounded-lg" />
    </div>
  </div>
)

/** The two buttons that lead to contacted sellers and to the trader's own posts. */
export const OwnPostShimmer = () => (
  <div class="p-4">
    <ShimmerFrame class="flex gap-6 bg-white">
      <Shimmer class="h-8 flex-1" />
      <Shimmer class="h-8 flex-1" />
    </ShimmerFrame>
  </div>
)
