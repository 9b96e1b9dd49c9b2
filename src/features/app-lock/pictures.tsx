import { Drawing } from '../../ui/pictures/drawing'

/** A phone whose lock guards a payment. */
export const SecureTransaction = () => (
  <Drawing grid={160} size={136}>
    <circle class="fill-white" cx="80" cy="84" r="68" />
    <path class="fill-green-dark" d="M48 160V29a9 9 0 0 1 9-9h46a9 9 0 0 1 9 9v131z" />
    <path class="fill-white" d="M53 30h54v130H53z" />
    <path class="stroke-line-strong" stroke-width={4} d="M63 42h22M63 52h34" />
    <circle class="fill-green-soft" cx="80" cy="92" r="24" />
    <path class="stroke-green-dark" stroke-width={5} d="M71 88v-8a9 9 0 0 1 18 0v8" />
    <rect class="fill-sun" x="65" y="87" width="30" height="23" rx="4" />
    <path class="stroke-green-dark" stroke-width={4} d="M80 96v5" />
    <circle class="fill-green" cx="120" cy="62" r="15" />
    <path class="stroke-white" stroke-width={4} d="m113 62 5 5 9-10" />
  </Drawing>
)
