import { Drawing, type PictureProps } from './drawing'

/** One trader tells another of something that brings both a reward. */
export const InvitationPicture = ({ size = 160, class: look }: PictureProps) => (
  <Drawing grid={160} size={size} class={look}>
    <path class="fill-green" d="M8 140a34 30 0 0 1 68 0z" />
    <rect class="fill-amber-soft" x="28" y="72" width="28" height="36" rx="14" />
    <path class="fill-green-dark" d="m25 84 4-15q12-5 25 0l4 15q-16-5-33 0z" />
    <path class="fill-sun" d="M84 140a34 30 0 0 1 68 0z" />
    <rect class="fill-amber-soft" x="104" y="72" width="28" height="36" rx="14" />
    <path class="fill-green-dark" d="M101 84c-3-14 8-21 18-20s20 6 16 20q-16-9-34 0z" />
    <path
      class="fill-white stroke-green-line"
      d="M40 10h80a8 8 0 0 1 8 8v30a8 8 0 0 1-8 8H66L54 66V56H40a8 8 0 0 1-8-8V18a8 8 0 0 1 8-8z"
      stroke-width={2.5}
    />
    <path class="fill-berry" d="M56 30h20v17H56zM53 23h26v7H53z" />
    <path class="fill-white" d="M64 23h4v24h-4z" />
    <path class="stroke-berry" d="M66 23q-9-1-8-6 5-2 8 6 3-8 8-6 1 5-8 6z" stroke-width={2} />
    <circle class="fill-sun stroke-amber-dark" cx="102" cy="33" r="13" stroke-width={2} />
    <text class="fill-ink font-bold" x="102" y="38.5" text-anchor="middle" font-size="15">
      ₹
    </text>
  </Drawing>
)
