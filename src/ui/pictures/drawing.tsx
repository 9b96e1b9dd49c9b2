import type { ComponentChildren } from 'preact'

export interface PictureProps {
  /** Width and height in pixels. */
  size?: number | undefined
  class?: string | undefined
}

interface Props extends PictureProps {
  /** The side of the square on which it is drawn. */
  grid?: number
  children: ComponentChildren
}

/** The sheet on which every picture of the app is drawn. A picture tells a screen reader nothing: the text beside it does. */
export const Drawing = ({ grid = 24, size = grid, class: look = '', children }: Props) => (
  <svg
    viewBox={`0 0 ${grid} ${grid}`}
    width={size}
    height={size}
    class={`shrink-0 ${look}`}
    fill="none"
    stroke-width={1.5}
    stroke-linecap="round"
    stroke-linejoin="round"
    aria-hidden="true"
  >
    {children}
  </svg>
)
