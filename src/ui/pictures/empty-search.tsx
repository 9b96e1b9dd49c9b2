import { Drawing, type PictureProps } from './drawing'

/** A glass under which there is only a leaf. */
export const EmptySearch = ({ size = 96, class: look }: PictureProps) => (
  <Drawing grid={96} size={size} class={look}>
    <circle class="fill-green-soft" cx="48" cy="48" r="46" />
    <path class="stroke-sun" d="m60 60 15 15" stroke-width={9} />
    <circle class="fill-white stroke-green-dark" cx="43" cy="43" r="22" stroke-width={5} />
    <path class="stroke-green" d="M43 55V42" stroke-width={2} />
    <path class="fill-green" d="M43 48q-10 0-10.5-10Q42.5 38 43 48z" />
    <path class="fill-green-line" d="M43 44q0-9.5 10-10.5 0 10.5-10 10.5z" />
  </Drawing>
)
