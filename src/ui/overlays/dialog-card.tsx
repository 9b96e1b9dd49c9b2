import { Component, type ComponentChildren } from 'preact'
import { type AnyPage, PageContext } from '../../navigation/page-stack'

/** The content of a dialog that any tap closes, except on its buttons. */
export class DialogCard extends Component<{ children: ComponentChildren; class?: string }> {
  static override contextType = PageContext
  declare context: AnyPage | undefined

  private readonly close = () => this.context?.goBack()

  override render({ children, class: look = 'p-6' }: { children: ComponentChildren; class?: string }) {
    return (
      <div class={look} onClick={this.close}>
        {children}
      </div>
    )
  }
}
