/*
 * Draws three signal arcs above a dot on a 96-unit square, with a crossed disc at the lower right.
 * The outer arc's dashes of 1 look like dots because Drawing gives lines round caps.
 */
import { Drawing, type PictureProps } from './drawing'

export const NoInternet = ({ size = 96, class: look }: PictureProps) => (
  <Drawing grid={96} size={size} class={look}>
    <circle class="fill-green-soft" cx="48" cy="48" r="46" />
    <path class="stroke-green-line" d="M20.5 43a39 39 0 0 1 55 0" stroke-width={5} stroke-dasharray="1 10" />
    <path class="stroke-green" d="M30 53.5a25.5 25.5 0 0 1 36 0" stroke-width={5} />
    <path class="stroke-green-dark" d="M39 64a13 13 0 0 1 18 0" stroke-width={5} />
    <circle class="fill-green-dark" cx="48" cy="74" r="4" />
    <circle class="fill-sun" cx="72" cy="70" r="12" />
    <path class="stroke-white" d="m67.5 65.5 9 9m0-9-9 9" stroke-width={3} />
  </Drawing>
)
