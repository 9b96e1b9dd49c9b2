/*
 * Lays photos out in a sideways row that snaps to one photo at a time, and keeps the index of the
 * one in sight as its state. Scrolling sets that index, which in turn decides the counter in the
 * tool bar and which photos are mounted. The screen sends one event when it is ready and another
 * when it is closed by its button. The subclass keeps the row and the closing, but puts a round
 * button over the picture in place of the tool bar.
 */
import { X } from 'lucide-preact'
import type { ImageViewerProps } from '../../navigation/photo-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { BaseScreen } from '../pages/base-screen'
import { ToolBar } from '../pages/tool-bar'
import { FullPhoto } from './full-photo'
import { ZoomView } from './zoom-view'

/** Photos in full, one beside the other, to be looked at closely. Those next to the one in sight come already. */
export class ImageViewer extends BaseScreen<ImageViewerProps, { index: number }> {
  override state = { index: 0 }

  private sendEvent(name: string) {
    const { screen } = this.props
    sendGlobalEvent(name, 'CLICK', screen ? { screen } : {})
  }

  override onScreenReady() {
    this.sendEvent(this.props.openEvent)
  }

  override getPageName() {
    return getString('photo')
  }

  protected readonly close = () => {
    this.sendEvent(this.props.closeEvent)
    this.context?.close('')
  }

  private readonly onScroll = ({ currentTarget: { scrollLeft, clientWidth } }: { currentTarget: HTMLElement }) => {
    // Each window is as wide as the row, so the offset divided by the width gives the index: 500
    // in a row 360 wide is 1.39, which rounds to 1.
    const index = Math.round(scrollLeft / clientWidth)
    if (index !== this.state.index) this.setState({ index })
  }

  override getToolBar() {
    return (
      <ToolBar
        color="white"
        backIcon="cross"
        onBack={this.close}
        actions={
          <p class="caption12ptRegular px-4">
            <b class="body2_14ptBold">{this.state.index + 1}/</b>
            {this.props.images.length}
          </p>
        }
      />
    )
  }

  /**
   * Every photo has its window from the start, which keeps the offsets true, but just the one in
   * sight and its neighbours are filled: at index 3 those are 2, 3 and 4.
   */
  override getBody() {
    return (
      <div
        class="flex h-full snap-x snap-mandatory overflow-x-auto overflow-y-hidden [scrollbar-width:none]"
        onScroll={this.onScroll}
      >
        {this.props.images.map((image, index) => (
          <ZoomView key={image} class="size-full shrink-0 snap-center snap-always">
            {Math.abs(index - this.state.index) <= 1 && (
              <FullPhoto address={image} label={`${getString('photo')} ${index + 1}`} />
            )}
          </ZoomView>
        ))}
      </div>
    )
  }
}

/** One photo on a dark ground. */
export class ImageViewFullScreen extends ImageViewer {
  override getScreenColor() {
    return 'bg-ink text-white'
  }

  override getToolBar() {
    return (
      <Pressable
        id="closeImage"
        label={getString('close')}
        onTap={this.close}
        class="absolute! top-3 right-3 z-10 flex size-8 items-center justify-center rounded-full bg-veil text-white"
      >
        <X size={24} strokeWidth={1.5} />
      </Pressable>
    )
  }
}
