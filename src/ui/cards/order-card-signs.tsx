import { Drawing } from '../pictures/drawing'

interface Props {
  size: number
  class?: string
}

/** The small signs of an order card, each drawn in one line: a long list has thousands of them. */
const sign =
  (line: string, width = 2) =>
  ({ size, class: look }: Props) => (
    <Drawing size={size} class={look}>
      <path stroke="currentColor" stroke-width={width} d={line} />
    </Drawing>
  )

export const PaperSign = sign('M14 2H6a2 2 0 0 0-2 2v16a2 2 0 0 0 2 2h12a2 2 0 0 0 2-2V8zv6h6M8 9h2M8 13h8M8 17h8')

export const FirmSign = sign(
  'M6 21V4a2 2 0 0 1 2-2h8a2 2 0 0 1 2 2v17M6 10H4a2 2 0 0 0-2 2v8a2 2 0 0 0 2 2h16a2 2 0 0 0 2-2v-9a2 2 0 0 0-2-2h-2M10 21v-3a2 2 0 0 1 4 0v3M10 8h4M10 12h4',
)

export const PersonSign = sign('M12 2a10 10 0 1 0 .01 0zM12 7a4 4 0 1 0 .01 0zM6 20a6 6 0 0 1 12 0', 1.5)

export const MarketSign = sign(
  'M4 11v8a2 2 0 0 0 2 2h12a2 2 0 0 0 2-2v-8M9 21v-6h6v6M3 7l2-4h14l2 4a3 3 0 0 1-6 0 3 3 0 0 1-6 0 3 3 0 0 1-6 0z',
  1.5,
)
