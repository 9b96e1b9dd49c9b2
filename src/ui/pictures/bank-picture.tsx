import { Drawing, type PictureProps } from './drawing'

/** A bank with its columns, and a coin for it. */
export const BankPicture = ({ size = 96, class: look }: PictureProps) => (
  <Drawing grid={96} size={size} class={look}>
    <circle class="fill-green-soft" cx="48" cy="48" r="46" />
    <path class="fill-green-dark" d="M48 18 78 34v6H18v-6z" />
    <path class="fill-white" d="M24 40h48v26H24z" />
    <path class="fill-green" d="M27 42h7v22h-7zM44.5 42h7v22h-7zM62 42h7v22h-7z" />
    <path class="fill-green-dark" d="M20 66h56v7H20z" />
    <circle class="fill-white" cx="48" cy="31" r="3.5" />
    <circle class="fill-sun stroke-amber-dark" cx="73" cy="70" r="11" />
    <text class="fill-ink font-bold" x="73" y="74.5" text-anchor="middle" font-size="12">
      ₹
    </text>
  </Drawing>
)
