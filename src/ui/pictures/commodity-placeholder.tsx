import { Drawing, type PictureProps } from './drawing'

/** Stands where a crop's picture is missing. */
export const CommodityPlaceholder = ({ size = 48, class: look }: PictureProps) => (
  <Drawing grid={48} size={size} class={look}>
    <path class="fill-green-soft" d="M0 0h48v48H0z" />
    <path class="stroke-green-dark" d="M24 38V22" />
    <path class="fill-green" d="M24 28Q11.5 28 11 15.5 23.5 16 24 28z" />
    <path class="fill-green-line" d="M24 24q0-12 13-13 0 12.5-13 13z" />
    <path class="fill-sun" d="M15 38a9 4 0 0 1 18 0z" />
  </Drawing>
)
