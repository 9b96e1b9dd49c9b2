interface Props {
  /** Colour and margins, such as `text-line-strong my-4`. */
  class?: string
}

/** A line across the page; `thickness` in pixels. */
export const DividerLine = ({ thickness = 1, class: look = 'text-ground' }: Props & { thickness?: number }) => (
  <hr class={`w-full shrink-0 border-0 bg-current ${look}`} style={{ height: `${thickness}px` }} />
)

const dots = {
  dots: 'h-0.5 bg-[radial-gradient(circle_at_1px_1px,currentColor_1px,transparent_1px)] bg-size-[4px_2px]',
  dashes: 'h-px bg-[linear-gradient(90deg,currentColor_2px,transparent_2px)] bg-size-[4px_1px]',
  fine: 'h-px bg-[linear-gradient(90deg,currentColor_1px,transparent_1px)] bg-size-[2px_1px]',
}

/** A dotted line across the page, its dots spread evenly. It may stand between the rows of any list. */
export const DividerDottedLine = ({
  kind = 'dots',
  class: look = 'text-ink-faint',
}: Props & { kind?: keyof typeof dots }) => (
  <div class={`w-full shrink-0 bg-repeat-round ${dots[kind]} ${look}`} aria-hidden="true" />
)
