/** How many there are, on a spot of sun. */
export const CountBadge = ({ count, class: look = '' }: { count: number; class?: string }) => (
  <span
    class={`caption12ptRegular flex h-[18px] min-w-[18px] items-center justify-center rounded-full bg-sun px-1 text-white ${look}`}
  >
    {count > 99 ? '99+' : count}
  </span>
)
