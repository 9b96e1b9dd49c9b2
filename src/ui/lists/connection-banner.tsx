import { effect } from '@preact/signals'
import { CircleCheck, WifiOff } from 'lucide-preact'
import { Component } from 'preact'
import { isOnline } from '../../core/connection'
import { getString } from '../../texts/localization'
import { TextWithIcon } from '../cards/text-with-icon'

const untilGone = 3000

const look = 'body2_14ptMedium justify-center gap-2 px-4 py-2 text-white'

/** Says that the phone is offline, and for a moment that it is no longer. */
export class ConnectionBanner extends Component<object, { isBack: boolean }> {
  override state = { isBack: false }
  private stopWatching?: () => void

  override componentDidMount() {
    let wasOffline = false
    this.stopWatching = effect(() => {
      const isBack = isOnline.value && wasOffline
      wasOffline = !isOnline.value
      if (!isBack) return
      this.setState({ isBack })
      const end = setTimeout(() => this.setState({ isBack: false }), untilGone)
      return () => clearTimeout(end)
    })
  }

  override componentWillUnmount() {
    this.stopWatching?.()
  }

  override render(_: object, { isBack }: { isBack: boolean }) {
    if (!isOnline.value)
      return (
        <div role="status" class="bg-blue">
          <TextWithIcon
            id="tv_ic_no_internet"
            title={`${getString('noInternetMessage')}!`}
            icon={<WifiOff size={20} strokeWidth={1.5} class="shrink-0" />}
            class={look}
          />
        </div>
      )
    return (
      isBack && (
        <div role="status" class="comes fades bg-ink/80">
          <TextWithIcon
            id="tv_ic_check_connected_internet"
            title={`${getString('youAreConnectedInternetNow')}!`}
            icon={<CircleCheck size={20} strokeWidth={1.5} class="shrink-0" />}
            class={look}
          />
        </div>
      )
    )
  }
}
