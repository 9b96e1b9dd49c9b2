import type { ComponentChildren } from 'preact'

/** A green box with a dashed outline: here something can be added. */
export const DashedBox = ({ children, class: look = '' }: { children: ComponentChildren; class?: string }) => (
  <span class={`relative flex flex-col items-center justify-center rounded-lg bg-green-soft ${look}`}>
    <svg class="absolute inset-px size-[calc(100%-2px)] overflow-visible" aria-hidden="true">
      <rect class="fill-none stroke-2 stroke-green" width="100%" height="100%" rx="8" stroke-dasharray="5 6" />
    </svg>
    {children}
  </span>
)
