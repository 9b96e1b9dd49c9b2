/*
 * Draws a sheet with a folded corner on a 48-unit square and a band across it. The letters PDF are
 * stroked paths, so they need no font and scale with the picture.
 */
import { Drawing, type PictureProps } from './drawing'

export const PdfFile = ({ size = 48, class: look }: PictureProps) => (
  <Drawing grid={48} size={size} class={look}>
    <path
      class="fill-white stroke-green-dark"
      d="M12 4.5h17l9 9V41a2.5 2.5 0 0 1-2.5 2.5H12A2.5 2.5 0 0 1 9.5 41V7A2.5 2.5 0 0 1 12 4.5z"
    />
    <path class="fill-green-soft stroke-green-dark" d="M29 4.5v6.5a2.5 2.5 0 0 0 2.5 2.5H38" />
    <path class="stroke-green-line" d="M15 13.5h8M15 18.5h17" />
    <rect class="fill-sun" x="5" y="24" width="34" height="13" rx="2" />
    <path
      class="stroke-ink"
      d="M11.5 34v-7h2.2a2 2 0 0 1 0 4.2h-2.2M19.5 27v7h1.5a3.5 3.5 0 0 0 0-7zM32.5 27h-4v7M28.5 30.5h3"
    />
  </Drawing>
)
