import { computed, type ReadonlySignal, signal } from '@preact/signals'
import { Component, type ComponentChildren, createRef } from 'preact'
import { SightContext } from '../../navigation/page-stack'
import { tellHeading } from './page-heading'

interface Props {
  isInFront: boolean
  class?: string
  children: ComponentChildren
}

/** The contents of a tab. They stay alive while another one is in front, and know that they can't be seen. */
export class TabPanel extends Component<Props> {
  static override contextType = SightContext
  declare context: ReadonlySignal<number>
  private readonly panel = createRef<HTMLDivElement>()
  private readonly isInFront = signal(this.props.isInFront)
  private readonly sight = computed(() => (this.isInFront.value ? this.context.value : 0))

  override componentDidUpdate(before: Props) {
    this.isInFront.value = this.props.isInFront
    // A notification has led him here: nothing on this tab has been touched.
    if (this.props.isInFront && !before.isInFront) tellHeading(this.panel.current)
  }

  override render({ isInFront, class: look, children }: Props) {
    return (
      <SightContext.Provider value={this.sight}>
        <div ref={this.panel} class={look} hidden={!isInFront}>
          {children}
        </div>
      </SightContext.Provider>
    )
  }
}
