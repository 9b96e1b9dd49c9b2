/*
 * Draws the two pictures of the reward pages as vector shapes on a grid of 160 by 160, with a
 * shared coin. SVG paints in the order of the elements, so that order matters: the body of the
 * lock covers the ends of its shackle and part of the coin. Size only scales the result, the
 * coordinates stay those of the grid.
 */
import { Drawing, type PictureProps } from '../../ui/pictures/drawing'

/**
 * The y of SVG text is its baseline, so the sign is moved down by 0.4 of the radius to sit in the
 * middle. A radius of 24 at y 96 gives a baseline of 105.6 and a font size of 27.6.
 */
const Rupee = ({ x, y, radius }: { x: number; y: number; radius: number }) => (
  <>
    <circle class="fill-sun stroke-amber-dark" cx={x} cy={y} r={radius} stroke-width={2.5} />
    <text class="fill-ink font-bold" x={x} y={y + radius * 0.4} text-anchor="middle" font-size={radius * 1.15}>
      ₹
    </text>
  </>
)

/** Money on its way into a bank. */
export const PayoutPicture = ({ size = 160, class: look }: PictureProps) => (
  <Drawing grid={160} size={size} class={look}>
    <path class="fill-green-dark" d="M96 44 146 68v10H46V68z" />
    <path class="fill-white" d="M54 78h84v44H54z" />
    <path class="fill-green" d="M60 82h12v38H60zM90 82h12v38H90zM120 82h12v38h-12z" />
    <path class="fill-green-dark" d="M46 122h100v12H46z" />
    <circle class="fill-white" cx="96" cy="63" r="5" />
    <path class="stroke-green-line" d="M30 62q2-32 36-36" stroke-width={4} stroke-dasharray="7 9" />
    <path class="stroke-green-line" d="m57 16 11 10-11 10" stroke-width={4} />
    <Rupee x={32} y={96} radius={24} />
  </Drawing>
)

/** A reward behind a lock, and the card that opens it. */
export const LockedRewardPicture = ({ size = 160, class: look }: PictureProps) => (
  <Drawing grid={160} size={size} class={look}>
    <Rupee x={62} y={62} radius={42} />
    <path class="stroke-green-dark" d="M92 88V76a16 16 0 0 1 32 0v12" stroke-width={7} />
    <rect class="fill-green-dark" x="82" y="86" width="52" height="42" rx="7" />
    <circle class="fill-white" cx="108" cy="103" r="5.5" />
    <path class="stroke-white" d="M108 105v11" stroke-width={5} />
    <rect class="fill-white stroke-green" x="18" y="104" width="56" height="36" rx="5" stroke-width={2.5} />
    <circle class="fill-green-line" cx="32" cy="118" r="5" />
    <path class="fill-green-line" d="M23 132a9 7 0 0 1 18 0z" />
    <path class="stroke-line-strong" d="M48 116h18M48 124h18M48 132h11" stroke-width={3} />
  </Drawing>
)
