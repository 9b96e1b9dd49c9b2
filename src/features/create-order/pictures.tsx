import { Drawing, type PictureProps } from '../../ui/pictures/drawing'

/** A slip that is being filled in. */
export const SlipPicture = ({ size = 72, class: look }: PictureProps) => (
  <Drawing grid={72} size={size} class={look}>
    <circle class="fill-green-soft" cx="36" cy="36" r="35" />
    <path class="fill-white stroke-green-dark" d="M19 13h30v45l-5-4-5 4-5-4-5 4-5-4-5 4z" />
    <path class="fill-green" d="M19 13h30v9H19z" />
    <path class="stroke-green-line" stroke-width={2} d="M25 29h7M25 36h18M25 43h12" />
    <text class="fill-ink font-bold" x="41" y="33" text-anchor="middle" font-size="10">
      ₹
    </text>
    <path class="fill-sun stroke-amber-dark" d="m43 51 12.5-15.5 5 4L48 55l-6 2z" />
  </Drawing>
)
