import { Drawing, type PictureProps } from './drawing'

/** A bill without lines and a coin that is still on its way. */
export const EmptyPayments = ({ size = 96, class: look }: PictureProps) => (
  <Drawing grid={96} size={size} class={look}>
    <circle class="fill-green-soft" cx="48" cy="48" r="46" />
    <path class="fill-white stroke-green-line" d="M26 20h38v56l-6.3-4-6.3 4-6.4-4-6.3 4-6.4-4-6.3 4z" />
    <path class="stroke-green" d="M34 30h22" stroke-width={3} />
    <path class="stroke-green-line" d="M34 39h14M34 47h10" stroke-width={3} stroke-dasharray="1 6" />
    <circle class="fill-sun" cx="63" cy="58" r="16" />
    <path class="stroke-white" d="M57 50h12M57 55.5h12M57 50h3a5.5 5.5 0 0 1 0 11h-3l7.5 6.5" stroke-width={3} />
  </Drawing>
)
