import { Drawing, type PictureProps } from './drawing'

/** A credit card before the papers that bring it. */
export const CreditPicture = ({ size = 160, class: look }: PictureProps) => (
  <Drawing grid={160} size={size} class={look}>
    <rect class="fill-white stroke-green-dark" x="46" y="16" width="72" height="92" rx="6" stroke-width={2.5} />
    <circle class="fill-sun" cx="64" cy="36" r="8" />
    <path class="stroke-line-strong" d="M80 32h26M80 41h18M58 58h48M58 68h48" stroke-width={4} />
    <rect class="fill-green" x="18" y="72" width="100" height="62" rx="8" />
    <path class="fill-green-dark" d="M18 86h100v12H18z" />
    <path class="stroke-white" d="M30 112h30M30 122h18" stroke-width={4} />
    <circle class="fill-sun stroke-amber-dark" cx="122" cy="120" r="22" stroke-width={2.5} />
    <text class="fill-ink font-bold" x="122" y="128.5" text-anchor="middle" font-size="24">
      ₹
    </text>
  </Drawing>
)
