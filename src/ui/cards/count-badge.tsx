interface Props {
  count: number
  color?: 'bg-sun' | 'bg-red'
  class?: string
}

/** How many there are, on a spot of colour. */
export const CountBadge = ({ count, color = 'bg-sun', class: look = '' }: Props) => (
  <span
    class={`caption12ptRegular flex h-[18px] min-w-[18px] items-center justify-center rounded-full px-1 text-white ${color} ${look}`}
  >
    {count > 99 ? '99+' : count}
  </span>
)
