/*
 * Draws a camera on a 48-unit square; later shapes paint over earlier ones, so the lens rings, the
 * glint and the small spot must follow the body.
 */
import { Drawing, type PictureProps } from './drawing'

export const CameraPicture = ({ size = 48, class: look }: PictureProps) => (
  <Drawing grid={48} size={size} class={look}>
    <path class="fill-green-dark" d="M16.5 9h15l3 6h-21z" />
    <rect class="fill-green" x="4" y="13" width="40" height="27" rx="4" />
    <circle class="fill-white" cx="24" cy="26.5" r="9.5" />
    <circle class="fill-green-dark" cx="24" cy="26.5" r="6.5" />
    <path class="stroke-white" d="M20.8 26.5a3.2 3.2 0 0 1 3.2-3.2" />
    <circle class="fill-sun" cx="37.5" cy="19" r="2.2" />
  </Drawing>
)
