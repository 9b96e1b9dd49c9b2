import { Drawing, type PictureProps } from './drawing'

/** The leaf that stands before the names of crops. */
export const CommodityMark = ({ size = 16, class: look }: PictureProps) => (
  <Drawing grid={16} size={size} class={look}>
    <circle class="fill-berry" cx="8" cy="8" r="8" />
    <path class="fill-white" d="M4.5 11.5Q3.5 4.5 11.8 4.2 12 12 5.8 10.9z" />
    <path class="stroke-berry" d="m5.5 10.8 3.7-4" stroke-width={0.8} />
  </Drawing>
)
