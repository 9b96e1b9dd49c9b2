import type { ComponentChildren } from 'preact'

interface Props {
  title: string | null | undefined
  icon: ComponentChildren
  iconSide?: 'left' | 'right'
  /** Ends in an ellipsis instead of going on in the next line. */
  isOneLine?: boolean
  /** The icon stands beside the first line of a long text. */
  isIconAtTop?: boolean
  id?: string | undefined
  /** Text style, colour, gap and margins. */
  class?: string
}

/** A text with a small picture beside it. */
export const TextWithIcon = ({
  title,
  icon,
  iconSide = 'left',
  isOneLine,
  isIconAtTop,
  id,
  class: look = 'gap-1 caption12ptRegular text-ink-soft',
}: Props) => (
  <span class={`flex min-w-0 ${isIconAtTop ? 'items-start' : 'items-center'} ${look}`} data-testid={id}>
    {iconSide === 'left' && (isIconAtTop ? <span class="flex h-lh shrink-0 items-center">{icon}</span> : icon)}
    <span class={`min-w-0 ${isOneLine ? 'truncate' : 'wrap-anywhere'}`}>{title}</span>
    {iconSide === 'right' && icon}
  </span>
)

/** A label and its value on one line; a long value goes on below itself. */
export const LabelledText = ({ label, data, id }: { label: string; data: string; id?: string }) => (
  <p class="caption12ptRegular flex gap-1 text-ink-soft">
    <span class="shrink-0">{label}</span>
    <span class="caption12ptBold min-w-0 flex-1 wrap-anywhere text-ink" data-testid={id}>
      {data}
    </span>
  </p>
)
