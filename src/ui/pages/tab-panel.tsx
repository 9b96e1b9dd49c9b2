import { computed, type ReadonlySignal, signal } from '@preact/signals'
import { Component, type ComponentChildren } from 'preact'
import { SightContext } from '../../navigation/page-stack'

interface Props {
  isInFront: boolean
  class?: string
  children: ComponentChildren
}

/** The contents of a tab. They stay alive while another one is in front, and know that they can't be seen. */
export class TabPanel extends Component<Props> {
  static override contextType = SightContext
  declare context: ReadonlySignal<number>
  private readonly isInFront = signal(this.props.isInFront)
  private readonly sight = computed(() => (this.isInFront.value ? this.context.value : 0))

  override componentDidUpdate() {
    this.isInFront.value = this.props.isInFront
  }

  override render({ isInFront, class: look, children }: Props) {
    return (
      <SightContext.Provider value={this.sight}>
        <div class={look} hidden={!isInFront}>
          {children}
        </div>
      </SightContext.Provider>
    )
  }
}
