import type { ComponentChildren } from 'preact'
import { DividerDottedLine } from '../cards/divider'
import { ProgressRing } from '../overlays/progress-bar'
import { isAddress } from '../pictures/media-type'
import { NetworkImageView } from '../pictures/network-image-view'

export type TimelineType = 'TOP' | 'CENTER' | 'BOTTOM' | 'NONE'

interface IconProps {
  /** A picture of the app, or the address of one. */
  icon: ComponentChildren
  size: number
}

const Icon = ({ icon, size }: IconProps) =>
  typeof icon === 'string' && isAddress(icon) ? (
    <NetworkImageView imageUrl={icon} width={size} height={size} class="rounded-lg" />
  ) : (
    <span class="flex shrink-0 items-center justify-center" style={{ width: `${size}px`, height: `${size}px` }}>
      {icon}
    </span>
  )

interface StepProps {
  /** A small line above the text, such as a date. */
  header?: string | undefined
  text: ComponentChildren
  subtitle?: string | undefined
  icon: ComponentChildren
  /** Where the step stands in its column: lines lead to its neighbours. */
  type: TimelineType
  hasDottedLine?: boolean
  /** A colour utility for the lines to the neighbours. */
  lineColor?: string
  isLoading?: boolean
  /** Style and colour of the text. */
  textStyle?: string
}

const sideText = 'caption12ptRegular pt-0.5 pb-1 text-ink-soft'

/** One step of a journey, told from top to bottom. */
export const TimelineView = ({
  header,
  text,
  subtitle,
  icon,
  type,
  hasDottedLine,
  lineColor = 'bg-line-strong',
  isLoading,
  textStyle = 'subTitle1_16ptMedium text-ink',
}: StepProps) => {
  const leadsUp = type === 'BOTTOM' || type === 'CENTER'
  const leadsDown = type === 'TOP' || type === 'CENTER'
  return (
    <div class="flex gap-8 px-4">
      <div class="flex flex-col items-center">
        {type !== 'TOP' && <span class={`h-4 w-px ${leadsUp ? lineColor : ''}`} />}
        <span class="relative">
          <Icon icon={icon} size={48} />
          {isLoading && <ProgressRing class="absolute inset-4 size-4 border-2 text-white" />}
        </span>
        {leadsDown && <span class={`min-h-8 w-px flex-1 ${lineColor}`} />}
      </div>
      <div class={`min-w-0 flex-1 ${type === 'TOP' ? '' : 'pt-4'}`}>
        {header && <p class={sideText}>{header}</p>}
        <p class={textStyle}>{text}</p>
        {subtitle && <p class={sideText}>{subtitle}</p>}
        {hasDottedLine && <DividerDottedLine kind="dashes" class="mt-5 text-ink-faint" />}
      </div>
    </div>
  )
}

/** A small picture with its text beside it. */
export const SimpleTimelineView = ({
  icon,
  text,
  size = 16,
  textStyle = 'body2_14ptRegular text-ink',
}: {
  icon: ComponentChildren
  text: string
  size?: number
  textStyle?: string
}) => (
  <div class="flex gap-4 px-4">
    <Icon icon={icon} size={size} />
    <p class={`min-w-0 flex-1 ${textStyle}`}>{text}</p>
  </div>
)
