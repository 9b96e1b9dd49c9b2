import { Drawing } from '../../ui/pictures/drawing'

/** A phone that pays, with the sign of how that has ended. */
const PaymentPicture = ({ ground, sign, path }: { ground: string; sign: string; path: string }) => (
  <Drawing grid={160}>
    <circle class={ground} cx="80" cy="80" r="76" />
    <rect class="fill-green-dark" x="46" y="22" width="60" height="112" rx="9" />
    <rect class="fill-white" x="51" y="32" width="50" height="90" rx="3" />
    <circle class="fill-sun stroke-amber-dark" cx="76" cy="62" r="17" stroke-width={2.5} />
    <text class="fill-ink font-bold" x="76" y="69" text-anchor="middle" font-size="20">
      ₹
    </text>
    <path class="stroke-line-strong" d="M60 92h32M60 102h20" stroke-width={4} />
    <circle class={`stroke-white ${sign}`} cx="108" cy="112" r="24" stroke-width={5} />
    <path class="stroke-white" d={path} stroke-width={6} />
  </Drawing>
)

export const PaidPicture = () => <PaymentPicture ground="fill-green-soft" sign="fill-green" path="m97 113 8 8 15-17" />

export const NotPaidPicture = () => (
  <PaymentPicture ground="fill-red-soft" sign="fill-red" path="m99 103 18 18M117 103l-18 18" />
)
