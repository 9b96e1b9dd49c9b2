import { IndianFlag } from '../../ui/pictures/indian-flag'

/** Stands before the ten digits of a number. */
export const MobilePrefix = () => (
  <span class="h4_20ptMedium flex shrink-0 items-center gap-2 text-ink">
    <IndianFlag />
    +91 -
  </span>
)
