import type { ComponentChildren } from 'preact'
import { Pressable } from './pressable'

export type ButtonSize = 'small' | 'medium' | 'fullWidth'
export type RoundSize = 'small' | 'medium' | 'large'

interface Props {
  title: string
  /** What a screen reader says where several buttons on the page have the same title. */
  label?: string | undefined
  /** The colour in which the back end wants the title. */
  titleColor?: string | undefined
  onTap?: (() => unknown) | undefined
  isEnabled?: boolean | undefined
  /** It creates, pays or cancels something: on a page that has just come it waits until the trader can have read it. */
  isBinding?: boolean | undefined
  icon?: ComponentChildren
  iconSide?: 'left' | 'right'
  /** Its words come from the operator. */
  isAsWritten?: boolean | undefined
  id?: string | undefined
  /** Colours and margins that differ from the usual ones. */
  class?: string
}

const squareSizes: Record<ButtonSize, string> = {
  small: 'px-4 py-2 buttonSmall14ptMedium',
  medium: 'px-6 py-2 buttonMedium16ptMedium',
  fullWidth: 'w-full px-4 py-3 buttonMedium16ptMedium',
}

const roundSizes: Record<RoundSize, string> = {
  small: 'gap-1 rounded-full px-2 py-0.5 subTitle2_14ptMedium',
  medium: 'gap-2 rounded-full px-3 py-2 subTitle2_14ptMedium',
  large: 'gap-3 rounded-3xl px-5 py-3 buttonMedium16ptMedium',
}

interface SurfaceProps extends Omit<Props, 'class'> {
  title2?: string | undefined
  look: string
}

const Surface = ({ title, title2, titleColor, icon, iconSide = 'left', look, ...tap }: SurfaceProps) => (
  <Pressable {...tap} words={title} class={`inline-flex items-center justify-center text-center ${look}`}>
    {iconSide === 'left' && icon}
    <span style={{ color: titleColor }}>
      {title}
      {title2 && <span class="overLine10ptMedium block">{title2}</span>}
    </span>
    {iconSide === 'right' && icon}
  </Pressable>
)

/** Speaks in capitals, however its own words are written. */
const SquareSurface = ({
  title,
  title2,
  isAsWritten,
  size = 'fullWidth',
  look,
  ...props
}: SurfaceProps & { size?: ButtonSize | undefined }) => (
  <Surface
    {...props}
    title={isAsWritten ? title : title.toUpperCase()}
    title2={title2?.toUpperCase()}
    look={`gap-2 rounded ${squareSizes[size]} ${look}`}
  />
)

/** The main action: green, grey while it can't be used. */
export const PrimaryButton = ({
  class: extra = 'bg-primary text-white',
  ...props
}: Props & { size?: ButtonSize; title2?: string | undefined }) => (
  <SquareSurface {...props} look={`disabled:bg-ink-faint disabled:bg-none disabled:text-white ${extra}`} />
)

/** The other choice beside a main action: white, outlined where a border colour is given. */
export const SecondaryButton = ({
  class: extra = 'border border-green-dark text-green-dark',
  ...props
}: Props & { size?: ButtonSize }) => <SquareSurface {...props} look={`bg-white disabled:opacity-50 ${extra}`} />

/** A pill that floats over the page. */
export const RoundButton = ({
  size = 'large',
  class: extra = 'bg-primary text-white',
  ...props
}: Props & { size?: RoundSize }) => <Surface {...props} look={`shadow-md shadow-shadow ${roundSizes[size]} ${extra}`} />

/** An action that is only its words. */
export const TextButton = ({
  size = 'small',
  class: extra = 'text-green-dark',
  ...props
}: Props & { size?: RoundSize }) => <Surface {...props} look={`disabled:text-ink-faint ${roundSizes[size]} ${extra}`} />

interface BarProps {
  hasShadow?: boolean | undefined
  children: ComponentChildren
}

/** The foot of a screen. It makes way where a keyboard leaves little room. */
export const BottomBar = ({ hasShadow = true, children }: BarProps) => (
  <div
    class={`flex flex-col gap-3 bg-white px-4 pb-[max(16px,env(safe-area-inset-bottom))] cramped:hidden ${hasShadow ? 'pt-4 shadow-[0_1.5px_8px] shadow-shadow' : ''}`}
  >
    {children}
  </div>
)

/** The one main action of a screen, at its foot. */
export const BottomButton = ({ hasShadow, ...props }: Props & { hasShadow?: boolean }) => (
  <BottomBar hasShadow={hasShadow}>
    <PrimaryButton {...props} />
  </BottomBar>
)
