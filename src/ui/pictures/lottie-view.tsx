/*
 * Plays an animation from an address inside a span that fills its positioned parent, and reports
 * through onShown or onFailed how the loading went. The props are read once, at mounting, so a
 * later change of them does not reach a running animation.
 */
import type { AnimationItem } from 'lottie-web'
import { Component, createRef } from 'preact'
import type { Fit } from './network-image-view'

interface Props {
  address: string
  fit: Fit
  onShown: () => void
  onFailed: () => void
}

const aspects: Record<Fit, string> = { cover: 'xMidYMid slice', contain: 'xMidYMid meet', fill: 'none' }

/** An animation that the server names, played over and over. Its player is fetched with the first one. */
export class LottieView extends Component<Props> {
  private readonly stage = createRef<HTMLSpanElement>()
  private animation?: AnimationItem

  override async componentDidMount() {
    const { address, fit, onShown, onFailed } = this.props
    try {
      const { default: player } = await import('lottie-web/build/player/lottie_light')
      // The import may end after unmounting, when the ref is null again; an animation started then
      // would never be destroyed, as componentWillUnmount has already run.
      if (!this.stage.current) return
      this.animation = player.loadAnimation({
        container: this.stage.current,
        renderer: 'svg',
        path: address,
        rendererSettings: { preserveAspectRatio: aspects[fit] },
      })
      this.animation.addEventListener('DOMLoaded', onShown)
      this.animation.addEventListener('data_failed', onFailed)
    } catch {
      onFailed()
    }
  }

  override componentWillUnmount() {
    this.animation?.destroy()
  }

  override render() {
    return <span ref={this.stage} class="absolute inset-0" />
  }
}
