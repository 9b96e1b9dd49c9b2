import { Drawing, type PictureProps } from './drawing'

/** It is done: the disc pops up and the tick is drawn into it. */
export const SuccessTick = ({ size = 96, class: look }: PictureProps) => (
  <Drawing grid={48} size={size} class={look}>
    <circle
      class="origin-center fill-green-soft transition-transform duration-300 motion-reduce:transition-none starting:scale-50"
      cx="24"
      cy="24"
      r="23"
    />
    <circle class="fill-green" cx="24" cy="24" r="17" />
    <path
      class="stroke-white transition-[stroke-dashoffset] delay-200 duration-300 [stroke-dasharray:1] [stroke-dashoffset:0] motion-reduce:transition-none starting:[stroke-dashoffset:1]"
      d="m16 24.5 5.5 5.5L32 19"
      pathLength={1}
      stroke-width={3}
    />
    <path class="stroke-sun" d="M41 7.5v4M39 9.5h4M6 35.5v3M4.5 37h3" />
  </Drawing>
)
