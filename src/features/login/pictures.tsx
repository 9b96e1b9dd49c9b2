import { Drawing, type PictureProps } from '../../ui/pictures/drawing'

/** Two letters in conversation. */
export const LanguagePicture = ({ size = 96, class: look }: PictureProps) => (
  <Drawing grid={96} size={size} class={look}>
    <circle class="fill-green-soft" cx="48" cy="48" r="46" />
    <path
      class="fill-green"
      d="M20 20h34a7 7 0 0 1 7 7v24a7 7 0 0 1-7 7H34l-11 9v-9h-3a7 7 0 0 1-7-7V27a7 7 0 0 1 7-7z"
    />
    <path
      class="fill-sun stroke-green-soft"
      stroke-width={3}
      d="M52 40h24a7 7 0 0 1 7 7v20a7 7 0 0 1-7 7h-3v9l-11-9H52a7 7 0 0 1-7-7V47a7 7 0 0 1 7-7z"
    />
    <text class="fill-white font-bold" x="30" y="48" text-anchor="middle" font-size="24">
      अ
    </text>
    <text class="fill-ink font-bold" x="64" y="65" text-anchor="middle" font-size="22">
      A
    </text>
  </Drawing>
)

/** A phone that waits for a number, and the message that will come to it. */
export const NumberPicture = ({ size = 160, class: look }: PictureProps) => (
  <Drawing grid={160} size={size} class={look}>
    <circle class="fill-green-soft" cx="80" cy="80" r="76" />
    <rect class="fill-navy" x="46" y="20" width="66" height="122" rx="11" />
    <rect class="fill-white" x="51" y="28" width="56" height="106" rx="6" />
    <rect class="fill-green-soft stroke-green" x="57" y="42" width="44" height="14" rx="4" />
    <path class="stroke-green-dark" stroke-width={3.5} d="M64 49h.01M71 49h.01M78 49h.01M85 49h.01" />
    <path
      class="stroke-line-strong"
      stroke-width={9}
      d="M65 72h.01M79 72h.01M93 72h.01M65 87h.01M79 87h.01M93 87h.01M65 102h.01M79 102h.01M93 102h.01"
    />
    <rect class="fill-green" x="57" y="114" width="44" height="12" rx="4" />
    <path
      class="fill-sun"
      d="M101 58h34a6 6 0 0 1 6 6v18a6 6 0 0 1-6 6h-22l-9 8v-8h-3a6 6 0 0 1-6-6V64a6 6 0 0 1 6-6z"
    />
    <path class="stroke-white" stroke-width={5} d="M106 73h.01M114 73h.01M122 73h.01M130 73h.01" />
  </Drawing>
)
