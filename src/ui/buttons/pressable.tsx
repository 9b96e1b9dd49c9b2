import { Component, type ComponentChildren, createRef } from 'preact'

interface Props {
  children: ComponentChildren
  /** Without an action the surface answers to the finger and runs nothing. */
  onTap?: (() => unknown) | undefined
  isEnabled?: boolean | undefined
  /** For one of several that can be chosen: whether it is. */
  isSelected?: boolean | undefined
  /** The handle by which a test finds it. */
  id?: string | undefined
  /** What a screen reader says where the content holds no text. */
  label?: string | undefined
  class?: string | undefined
}

const untilAction = 100
const untilNextTap = 1500

/**
 * The surface behind everything that is tapped: it looks pressed at once, acts a moment later, and takes no further
 * tap for one and a half seconds, however often it is drawn anew meanwhile.
 */
export class Pressable extends Component<Props> {
  private readonly surface = createRef<HTMLButtonElement>()
  private isOpen = true
  private action?: ReturnType<typeof setTimeout>

  override componentWillUnmount() {
    clearTimeout(this.action)
  }

  private readonly tap = (event: MouseEvent) => {
    event.stopPropagation()
    if (!this.isOpen || this.props.isEnabled === false) return
    this.isOpen = false
    this.action = setTimeout(this.act, untilAction)
    setTimeout(() => {
      this.isOpen = true
    }, untilNextTap)
  }

  /** By now the page may have been closed or covered: then the tap has come too late. */
  private readonly act = () => {
    if (!this.surface.current?.closest('[inert]')) this.props.onTap?.()
  }

  override render({ children, isEnabled = true, isSelected, id, label, class: look = '' }: Props) {
    return (
      <button
        ref={this.surface}
        type="button"
        class={`touch-target ${look}`}
        disabled={!isEnabled}
        aria-label={label}
        aria-pressed={isSelected}
        data-testid={id}
        onClick={this.tap}
      >
        {children}
      </button>
    )
  }
}
