import { effect, type ReadonlySignal, untracked } from '@preact/signals'
import { Component } from 'preact'
import { isOnline } from '../../core/connection'
import { changesInSight } from '../../core/loading/changes'
import type { Loading } from '../../core/loading/loading'
import { SightContext } from '../../navigation/page-stack'

/** Brings a source up to date whenever it comes into sight again, and once there is a connection. Draws nothing. */
export class KeptCurrent extends Component<{ source: Loading<unknown> }> {
  static override contextType = SightContext
  declare context: ReadonlySignal<number>
  private stop?: () => void

  override componentDidMount() {
    // Whoever opens the page asks for it at first.
    let isFirst = true
    this.stop = effect(() => {
      void changesInSight.value
      void isOnline.value
      const { keepCurrent, stopRenewing, isInSight } = this.props.source
      isInSight.value = this.context.value > 0
      if (!isInSight.peek()) stopRenewing()
      else if (!isFirst) untracked(keepCurrent)
      isFirst = false
    })
  }

  override componentWillUnmount() {
    this.stop?.()
    this.props.source.isInSight.value = false
  }

  override render() {
    return null
  }
}
