import { Drawing, type PictureProps } from '../../ui/pictures/drawing'

/** A badge that says who one is. */
export const RolePicture = ({ size = 72, class: look }: PictureProps) => (
  <Drawing grid={72} size={size} class={look}>
    <circle class="fill-green-soft" cx="36" cy="36" r="35" />
    <path class="stroke-green" d="m25 6 11 17L47 6" stroke-width={4} />
    <rect class="fill-white stroke-green-dark" x="19" y="22" width="34" height="38" rx="5" stroke-width={2.5} />
    <path class="stroke-green-dark" d="M32 27h8" stroke-width={3} />
    <circle class="fill-sun" cx="36" cy="38.5" r="5" />
    <path class="fill-green" d="M26.5 53a9.5 8 0 0 1 19 0z" />
  </Drawing>
)

/** Somebody writes down his name. */
export const DetailsPicture = ({ size = 72, class: look }: PictureProps) => (
  <Drawing grid={72} size={size} class={look}>
    <circle class="fill-green-soft" cx="36" cy="36" r="35" />
    <rect class="fill-white stroke-green-dark" x="12" y="19" width="44" height="33" rx="5" stroke-width={2.5} />
    <circle class="fill-sun" cx="24" cy="30.5" r="4.5" />
    <path class="fill-green" d="M16.5 44a7.5 7 0 0 1 15 0z" />
    <path class="stroke-line-strong" d="M37 29h12M37 36h7" stroke-width={3} />
    <path class="fill-sun" d="m43 51 14.5-14.5a2.5 2.5 0 0 1 3.5 0l2.5 2.5a2.5 2.5 0 0 1 0 3.5L49 57l-7.5 1.5z" />
    <path class="fill-navy" d="m43 51 6 6-7.5 1.5z" />
  </Drawing>
)

/** A crate of vegetables. */
export const CommoditiesPicture = ({ size = 72, class: look }: PictureProps) => (
  <Drawing grid={72} size={size} class={look}>
    <circle class="fill-green-soft" cx="36" cy="36" r="35" />
    <path class="fill-green" d="M36 30Q21 28 23 13q13 2 13 17z" />
    <path class="fill-green-line" d="M36 28q0-14 14-16 1 14-14 16z" />
    <circle class="fill-red" cx="24" cy="34" r="8.5" />
    <circle class="fill-sun" cx="48" cy="34" r="8.5" />
    <circle class="fill-berry" cx="36" cy="33" r="8.5" />
    <path class="fill-white stroke-green-dark" d="M13 37h46l-3.5 21h-39z" stroke-width={2.5} />
    <path class="stroke-green-dark" d="M15 47.5h42M28 38l1 19M44 38l-1 19" stroke-width={2} />
  </Drawing>
)

/** A place on a map. */
export const LocationPicture = ({ size = 72, class: look }: PictureProps) => (
  <Drawing grid={72} size={size} class={look}>
    <circle class="fill-green-soft" cx="36" cy="36" r="35" />
    <path class="fill-white stroke-green-dark" d="m12 37 15-6 18 6 15-6v22l-15 6-18-6-15 6z" stroke-width={2.5} />
    <path class="stroke-green-line" d="M27 32v20M45 38v20" stroke-width={2} />
    <path class="fill-green" d="M36 51Q21.5 36 21.5 26.5a14.5 14.5 0 0 1 29 0Q50.5 36 36 51z" />
    <circle class="fill-white" cx="36" cy="26" r="5.5" />
  </Drawing>
)
