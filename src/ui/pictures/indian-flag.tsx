/*
 * Draws the flag on an svg of its own, since Drawing makes only squares and this grid is 24 by 16.
 * `size` is the width; the height is two thirds of it, so 48 gives 32.
 */
import type { PictureProps } from './drawing'

export const IndianFlag = ({ size = 24, class: look = '' }: PictureProps) => (
  <svg viewBox="0 0 24 16" width={size} height={(size * 2) / 3} class={`shrink-0 ${look}`} aria-hidden="true">
    <path fill="#f93" d="M0 0h24v5.33H0z" />
    <path class="fill-white" d="M0 5.33h24v5.34H0z" />
    <path fill="#138808" d="M0 10.67h24V16H0z" />
    <circle cx="12" cy="8" r="2" fill="none" stroke="#000080" stroke-width=".6" />
    <path stroke="#000080" stroke-width=".3" d="M10 8h4m-2-2v4m-1.4-3.4 2.8 2.8m0-2.8-2.8 2.8" />
    <path class="fill-none stroke-line-strong" stroke-width=".5" d="M.25.25h23.5v15.5H.25z" />
  </svg>
)
