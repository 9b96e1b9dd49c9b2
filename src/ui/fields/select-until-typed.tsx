import type { Signal } from '@preact/signals'
import { Component, type ComponentChildren } from 'preact'

interface Props {
  controller: Signal<string>
  /** The field. */
  children: ComponentChildren
}

/**
 * What was filled in for him is selected while he is in the field: until he taps again, his first key takes its place.
 */
export class SelectUntilTyped extends Component<Props> {
  private selected: HTMLInputElement | undefined
  private hasTyped = false
  private stopFollowing?: () => void

  override componentDidMount() {
    // Another amount may be filled in meanwhile: the field shows that first.
    this.stopFollowing = this.props.controller.subscribe(() => queueMicrotask(this.select))
  }

  override componentWillUnmount() {
    this.stopFollowing?.()
  }

  /** Also at the end of the first tap, which has placed the caret. */
  private readonly select = () => this.selected?.select()

  private readonly enter = ({ target }: FocusEvent) => {
    if (!this.hasTyped) this.selected = target as HTMLInputElement
    this.select()
  }

  private readonly leave = () => {
    this.selected = undefined
  }

  /**
   * A tap on selected text would place no caret, and a quick second one leaves it at the end. The first tap brings the
   * focus only after this.
   */
  private readonly beginTap = () => {
    const { selected } = this
    selected?.setSelectionRange(selected.value.length, selected.value.length)
    this.selected = undefined
  }

  private readonly type = () => {
    this.hasTyped = true
    this.selected = undefined
  }

  override render({ children }: Props) {
    return (
      <div
        onFocusIn={this.enter}
        onFocusOut={this.leave}
        onMouseDown={this.beginTap}
        onClick={this.select}
        onInputCapture={this.type}
      >
        {children}
      </div>
    )
  }
}
