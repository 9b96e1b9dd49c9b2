import { effect, type ReadonlySignal, untracked } from '@preact/signals'
import { Component } from 'preact'
import { isOnline } from '../../core/connection'
import { additions, changesInSight } from '../../core/loading/changes'
import type { Loading } from '../../core/loading/loading'
import { SightContext } from '../../navigation/page-stack'

/** Brings a source up to date whenever it comes into sight again, and once there is a connection. Draws nothing. */
export class KeptCurrent extends Component<{ source: Loading<unknown> }> {
  static override contextType = SightContext
  declare context: ReadonlySignal<number>
  private stops: (() => void)[] = []

  override componentDidMount() {
    // Whoever opens the page asks for it at first.
    let isFirst = true
    const follow = effect(() => {
      void changesInSight.value
      void isOnline.value
      const { source } = this.props
      const wasInSight = source.isInSight.peek()
      source.isInSight.value = this.context.value > 0
      if (source.isInSight.peek() && !isFirst)
        untracked(() => (wasInSight ? source.keepCurrentInSight() : source.keepCurrent()))
      isFirst = false
    })
    const hear = additions.listen(({ added, answers }) => {
      answers.push(Promise.resolve(this.props.source.bring?.(added)))
    })
    this.stops = [follow, hear]
  }

  override componentWillUnmount() {
    for (const stop of this.stops) stop()
    this.props.source.isInSight.value = false
  }

  override render() {
    return null
  }
}
