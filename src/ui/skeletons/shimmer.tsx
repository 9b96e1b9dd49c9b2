import type { ComponentChildren } from 'preact'
import { getString } from '../../texts/localization'
import './shimmer.css'

/** One block of a skeleton; `class` gives it size and corners: `h-4 w-1/3 rounded-full`, `size-16 rounded-full`. */
export const Shimmer = ({ isReversed, class: look = '' }: { isReversed?: boolean; class?: string }) => (
  <span class={`shimmer-block block shrink-0 ${isReversed ? 'shimmer-reversed' : ''} ${look}`} />
)

/** What stands on a screen while its content is on the way: the same arrangement in grey blocks. */
export const ShimmerFrame = ({ children, class: look = '' }: { children: ComponentChildren; class?: string }) => (
  <div class={`shimmer-frame w-full ${look}`} role="status" aria-label={getString('loading')}>
    {children}
  </div>
)

/** A round picture and three lines beside it, as most rows of the app look. */
export const ShimmerRow = () => (
  <div class="flex items-center gap-4 px-4 py-3">
    <Shimmer class="size-16 rounded-full" />
    <div class="flex flex-1 flex-col gap-2">
      <Shimmer class="h-4 w-1/2 rounded-full" />
      <Shimmer class="h-3 w-1/3 rounded-full" />
      <Shimmer class="h-3 w-3/4 rounded-full" />
    </div>
  </div>
)
