import type { ComponentChildren, MouseEventHandler } from 'preact'
import { Pressable } from '../buttons/pressable'
import { CountBadge } from '../cards/count-badge'

interface Props {
  icon: ComponentChildren
  /** What a screen reader says. */
  label: string
  id?: string | undefined
  onTap?: (() => unknown) | undefined
  /** Answers within the tap itself instead: a keyboard opens only then. */
  onClick?: MouseEventHandler<HTMLButtonElement>
}

const Surface = ({
  onTap,
  onClick,
  label,
  id,
  look,
  children,
}: Omit<Props, 'icon'> & { look: string; children: ComponentChildren }) =>
  onClick ? (
    <button type="button" class={`touch-target ${look}`} aria-label={label} data-testid={id} onClick={onClick}>
      {children}
    </button>
  ) : (
    <Pressable onTap={onTap} label={label} id={id} class={look}>
      {children}
    </Pressable>
  )

/** An icon in a tool bar; `count` shows over its corner, say how many filters are on. */
export const ToolBarAction = ({ icon, count = 0, ...props }: Props & { count?: number }) => (
  <Surface {...props} look="flex size-12 shrink-0 items-center justify-center rounded-full">
    {icon}
    {count > 0 && <CountBadge count={count} class="absolute top-1 right-1" />}
  </Surface>
)

/** A small raised button in a white tool bar, such as "Help?" or "Aa". */
export const ToolBarPill = ({ icon, title, ...props }: Props & { title?: string }) => (
  <Surface
    {...props}
    look="subTitle2_14ptMedium mr-2 flex h-9 items-center gap-1 rounded-full bg-white px-3 text-berry shadow-md shadow-shadow"
  >
    {icon}
    {title && <span class="tight:sr-only">{title}</span>}
  </Surface>
)
