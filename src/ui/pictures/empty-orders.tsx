import { Drawing, type PictureProps } from './drawing'

/** A crate that waits for its crop. */
export const EmptyOrders = ({ size = 96, class: look }: PictureProps) => (
  <Drawing grid={96} size={size} class={look}>
    <circle class="fill-green-soft" cx="48" cy="48" r="46" />
    <path class="fill-white" d="M24 44h48l-5-9H29z" />
    <path class="stroke-green-line" d="M24 44h48l-5-9H29z" />
    <path class="fill-green" d="M20 44h56v9H20zM22 56h52v9H22zM24 68h48v9H24z" />
    <path class="fill-green-dark" d="M20 44h6l2.5 33H24zM76 44h-6l-2.5 33H72z" />
    <rect class="fill-green-soft" x="41" y="46.5" width="14" height="4" rx="2" />
    <path class="stroke-green-dark" d="M48 38V24" />
    <path class="fill-sun" d="M48 30Q38 30 37 20q10 0 11 10z" />
    <path class="fill-green-line" d="M48 27q0-9 10-10 0 10-10 10z" />
  </Drawing>
)
