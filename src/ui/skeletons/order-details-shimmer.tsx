/*
 * Stacks a bar and two white panels: a centred circle with lines beneath it, then a column of
 * rows, each with a circle and two lines beside it.
 */
import { Shimmer } from './shimmer'

/**
 * One entry for each row of the lower panel; the numbers serve as keys and are not displayed.
 */
const facts = [1, 2, 3, 4]

/** An order or a payment while it is on the way. */
export const OrderDetailShimmer = () => (
  <>
    <Shimmer class="h-8 w-full" />
    <div class="flex flex-col items-center gap-3 bg-white py-4">
      <Shimmer class="size-24 rounded-full" />
      <Shimmer class="h-6 w-40 rounded-full" />
      <Shimmer class="h-4 w-40 rounded-full" />
      <div class="flex gap-4">
        <Shimmer class="h-4 w-32 rounded-full" />
        <Shimmer class="h-4 w-32 rounded-full" />
      </div>
    </div>
    <div class="flex flex-col gap-8 bg-white px-4 py-6">
      {facts.map((fact) => (
        <div key={fact} class="flex items-center gap-8">
          <Shimmer class="size-12 rounded-full" />
          <div class="flex flex-col gap-2">
            <Shimmer class="h-4 w-40 rounded-full" />
            <Shimmer class="h-6 w-40 rounded-full" />
          </div>
        </div>
      ))}
    </div>
  </>
)
