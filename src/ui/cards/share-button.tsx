import { Share2 } from 'lucide-preact'
import { Component, type VNode } from 'preact'
import { TextButton } from '../buttons/button'
import { ProgressRing } from '../overlays/progress-bar'
import { drawToShare } from './draw-to-share'
import { shareWhenReady } from './finish-sharing'

interface Props {
  id: string
  title: string
  /** What is sent, as a picture. */
  drawing: VNode
  /** For the event of the tap. */
  onTap: () => void
}

/** In a tool bar: shares what the page shows. While that is being drawn it takes no taps. */
export class ShareButton extends Component<Props, { isSharing: boolean }> {
  override state = { isSharing: false }

  private readonly share = async () => {
    this.props.onTap()
    this.setState({ isSharing: true })
    await shareWhenReady(drawToShare(this.props.drawing))
    this.setState({ isSharing: false })
  }

  override render({ id, title }: Props, { isSharing }: { isSharing: boolean }) {
    return (
      <TextButton
        id={id}
        title={title}
        icon={isSharing ? <ProgressRing class="size-5 border-2" /> : <Share2 size={20} strokeWidth={1.5} />}
        iconSide="right"
        size="medium"
        isEnabled={!isSharing}
        onTap={this.share}
        class="shrink-0 text-white/72"
      />
    )
  }
}
