import { Drawing, type PictureProps } from './drawing'

/** One trader, and the place of the one who is not there yet. */
export const EmptyCounterparties = ({ size = 96, class: look }: PictureProps) => (
  <Drawing grid={96} size={size} class={look}>
    <circle class="fill-green-soft" cx="48" cy="48" r="46" />
    <path class="fill-white stroke-green-line" d="M47 76a18 17 0 0 1 36 0z" stroke-dasharray="4 4" />
    <circle class="fill-white stroke-green-line" cx="65" cy="46" r="9.5" stroke-dasharray="4 4" />
    <path class="fill-green" d="M14 76a21 20 0 0 1 42 0z" />
    <path class="fill-amber-soft" d="M30.5 50h9v7a4.5 4.5 0 0 1-9 0z" />
    <rect class="fill-amber-soft" x="25.5" y="31" width="19" height="22" rx="9.5" />
    <path
      class="fill-green-dark"
      d="M35 46.5c-1.8-1.4-4.6-.8-5.9 1.5 2 .7 4.2.5 5.9-.4 1.7.9 3.9 1.1 5.9.4-1.3-2.3-4.1-2.9-5.9-1.5z"
    />
    <path class="fill-sun" d="M23 37c-2.5-9.5 4.5-14.5 12.5-14S49.5 29 47 37q-12-5.5-24 0z" />
    <path class="stroke-white" d="M25 31q9-6 19.5-4.5M24.5 35q10-7 22-4" />
    <path class="stroke-green-dark" d="M65 58v10M60 63h10" stroke-width={3} />
  </Drawing>
)
