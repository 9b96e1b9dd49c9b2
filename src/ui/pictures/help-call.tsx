import { Drawing, type PictureProps } from './drawing'

/** Customer care: someone with a headset who answers. */
export const HelpCall = ({ size = 160, class: look }: PictureProps) => (
  <Drawing grid={160} size={size} class={look}>
    <circle class="fill-green-soft" cx="80" cy="80" r="76" />
    <path class="fill-green" d="M27 134c4-22 24-32 53-32s49 10 53 32a76 76 0 0 1-106 0z" />
    <path class="fill-amber-soft" d="M70 88h20v17q-10 10-20 0z" />
    <rect class="fill-amber-soft" x="56" y="40" width="48" height="56" rx="24" />
    <path class="fill-green-dark" d="M54 68c-3-25 10-36 27-36s28 11 25 36c-4-9-9-14-15-17-12 7-29 5-37 17z" />
    <path class="stroke-green-dark" stroke-width={5} d="M71.5 70h.01M89 70h.01" />
    <path class="stroke-green-dark" stroke-width={2.5} d="M73 82q7 6 14 0" />
    <path class="stroke-sun" stroke-width={5} d="M50 66a30 33 0 0 1 60 0" />
    <path class="stroke-sun" stroke-width={3} d="M110 82q-2 13-19 13" />
    <rect class="fill-sun" x="44" y="62" width="12" height="22" rx="6" />
    <rect class="fill-sun" x="104" y="62" width="12" height="22" rx="6" />
    <circle class="fill-sun" cx="89" cy="95" r="4" />
    <path
      class="fill-white stroke-green-line"
      d="M113 18h26a6 6 0 0 1 6 6v17a6 6 0 0 1-6 6h-12l-9 8v-8h-5a6 6 0 0 1-6-6V24a6 6 0 0 1 6-6z"
    />
    <path class="stroke-green" stroke-width={3} d="M115 28h22M115 37h14" />
  </Drawing>
)
