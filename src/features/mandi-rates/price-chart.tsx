import type { ChartDay } from './chart-points'

interface Props {
  /** What a screen reader calls it. */
  title: string
  /** From the oldest to the newest. */
  days: readonly ChartDay[]
  selected: number
  onSelect: (index: number) => void
  /** What a screen reader says of the selected day. */
  description: string
}

const width = 320
const height = 200
/** Half of what a finger moves along the chart: so it stands on the day that it points at. */
const margin = 8
const stepsShown = 4

const lines = [
  { price: 'max', color: 'text-green' },
  { price: 'min', color: 'text-red' },
  { price: 'modal', color: 'text-blue' },
] as const

/** How the highest, the lowest and the usual price of a week have moved. A finger or the arrow keys pick a day. */
export const PriceChart = ({ title, days, selected, onSelect, description }: Props) => {
  const x = (index: number) =>
    days.length > 1 ? margin + (index * (width - 2 * margin)) / (days.length - 1) : width / 2
  const y = (steps: number) => height - margin - (steps * (height - 2 * margin)) / stepsShown
  return (
    <div class="relative rounded outline-green has-focus-visible:outline-2">
      <svg viewBox={`0 0 ${width} ${height}`} class="block w-full" aria-hidden="true">
        <path class="stroke-line-strong" stroke-dasharray="3" d={`M${x(selected)} 0V${height}`} />
        {lines.map(({ price, color }) => (
          <g key={price} class={color}>
            <polyline
              fill="none"
              stroke="currentColor"
              stroke-width={2}
              points={days.map(({ steps }, index) => `${x(index)},${y(steps[price])}`).join(' ')}
            />
            {days.map(({ steps }, index) => (
              <circle
                key={index}
                fill="currentColor"
                cx={x(index)}
                cy={y(steps[price])}
                r={index === selected ? 5 : 3}
              />
            ))}
          </g>
        ))}
      </svg>
      <input
        type="range"
        class="absolute inset-0 size-full cursor-pointer touch-pan-y opacity-0"
        aria-label={title}
        aria-valuetext={description}
        data-testid="price_chart"
        min={0}
        max={days.length - 1}
        value={selected}
        onInput={({ currentTarget }) => onSelect(Number(currentTarget.value))}
      />
    </div>
  )
}
