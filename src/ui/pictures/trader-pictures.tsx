import type { ComponentChildren } from 'preact'
import { Drawing, type PictureProps } from './drawing'

/** A trader from the chest up; what he wears and carries tells who he is. */
const Trader = ({ size = 48, class: look, children }: PictureProps & { children: ComponentChildren }) => (
  <Drawing grid={48} size={size} class={look}>
    <circle class="fill-green-soft" cx="24" cy="24" r="24" />
    <path class="fill-green" d="M8 42a16 13 0 0 1 32 0A24 24 0 0 1 8 42z" />
    <path class="fill-amber-soft" d="M20.5 26h7v5a3.5 3.5 0 0 1-7 0z" />
    <rect class="fill-amber-soft" x="16.5" y="12" width="15" height="17" rx="7.5" />
    <path class="stroke-green-dark" d="M20.6 20.4h.01M27.4 20.4h.01" stroke-width={1.8} />
    <path
      class="fill-green-dark"
      d="M24 24.2c-1.4-1.1-3.6-.6-4.6 1.2 1.6.5 3.3.4 4.6-.3 1.3.7 3 .8 4.6.3-1-1.8-3.2-2.3-4.6-1.2z"
    />
    {children}
  </Drawing>
)

/** White cap and account book. */
export const CommissionAgentPicture = (props: PictureProps) => (
  <Trader {...props}>
    <path
      class="fill-white stroke-green-dark"
      d="M15.8 16.5 18 9.5q6-2.5 12.5 0l1.7 7q-8.2-2.5-16.4 0z"
      stroke-width={1}
    />
    <path class="fill-sun" d="M26 33.5h11a1 1 0 0 1 1 1v8.6a24 24 0 0 1-12 4.5z" />
    <path class="stroke-white" d="M29 37.5h6M29 40.5h4" />
  </Trader>
)

/** Cloth round the head, a sack on the shoulder. */
export const LoaderPicture = (props: PictureProps) => (
  <Trader {...props}>
    <path class="fill-green-dark" d="M16.3 17q-.3-7.5 7.7-7.5t7.7 7.5z" />
    <path class="fill-sun" d="M15.8 14.5q8.2-3 16.4 0v3.3q-8.2-2.8-16.4 0z" />
    <path
      class="fill-white stroke-green-dark"
      d="M32.5 20.5q5-2.2 9.5.6 2.3 6.4.3 13.2-5.5 2.3-10.6 0-1.8-7.2.8-13.8z"
      stroke-width={1}
    />
    <path class="stroke-green-dark" d="M33 24q4.2 1.5 9 .3" stroke-width={1} />
  </Trader>
)

/** Turban and an ear of wheat. */
export const FarmerPicture = (props: PictureProps) => (
  <Trader {...props}>
    <path class="fill-sun" d="M14.5 15.5C12.5 8 18 4.5 24.5 5s11 4.5 9 10.5q-9.5-4.5-19 0z" />
    <path class="stroke-white" d="M16 11.5q7-5 15.5-4M15.5 14.5q8-5.5 17.5-3.5" stroke-width={1} />
    <path class="stroke-green-dark" d="M38 44V27" />
    <path
      class="fill-sun"
      d="M38 27q-2.5-2.5 0-6 2.5 3.5 0 6zM37.6 31.5q-4-.5-3.8-4.5 3.8.5 3.8 4.5zM38.4 31.5q4-.5 3.8-4.5-3.8.5-3.8 4.5zM37.6 36.5q-4-.5-3.8-4.5 3.8.5 3.8 4.5zM38.4 36.5q4-.5 3.8-4.5-3.8.5-3.8 4.5z"
    />
  </Trader>
)
