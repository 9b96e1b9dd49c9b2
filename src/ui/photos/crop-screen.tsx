/*
 * Cuts a part out of a photo by way of a scrolling view. The chosen shape and the photo's own
 * ratio give the size of the frame and how far the photo reaches beyond it. On "done" the scroll
 * position is turned back into the photo's own pixels and drawn on a canvas. The screen closes
 * with the resulting JPEG file, or with the untouched photo if it can't be shown or encoded.
 */
import { createRef } from 'preact'
import { getString } from '../../texts/localization'
import { BottomButton } from '../buttons/button'
import { Pressable } from '../buttons/pressable'
import { BaseScreen } from '../pages/base-screen'
import { ToolBar } from '../pages/tool-bar'
import { ZoomView } from './zoom-view'

/** Width to height. The first is the photo's own. */
const shapes = { original: 0, square: 1, '3x2': 3 / 2, '4x3': 4 / 3, '16x9': 16 / 9 }
type Shape = keyof typeof shapes

interface State {
  shape: Shape
  /** Known once the photo has been read. */
  ownRatio?: number
}

/** The trader moves his photo behind a frame; what lies in the frame is kept. Closes with it. */
export class CropScreen extends BaseScreen<{ picture: File }, State> {
  override state: State = { shape: 'original' }
  /**
   * Made once for each screen and held until `componentWillUnmount` revokes it; without that the
   * browser would keep the photo's data alive.
   */
  private readonly address = URL.createObjectURL(this.props.picture)
  private readonly photo = createRef<HTMLImageElement>()
  private readonly frame = createRef<HTMLDivElement>()

  override componentWillUnmount() {
    super.componentWillUnmount()
    URL.revokeObjectURL(this.address)
  }

  /**
   * Until this has run, the photo is invisible and the button at the bottom disabled, since
   * neither the frame nor the cut can be worked out without the ratio.
   */
  private readonly onLoad = () => {
    const { naturalWidth, naturalHeight } = this.photo.current!
    this.setState({ ownRatio: naturalWidth / naturalHeight })
  }

  /** What this phone can't show, it can't crop either: the photo is taken whole. */
  private readonly takeWhole = () => this.context?.close(this.props.picture)

  /**
   * Runs only after `onLoad`, as the button waits for `ownRatio`, so both refs are set and the
   * natural width is known.
   */
  private readonly crop = () => {
    const photo = this.photo.current!
    const { scrollLeft, scrollTop, scrollWidth, clientWidth, clientHeight } = this.frame.current!
    // The frame shows the photo in another size than its own.
    const scale = photo.naturalWidth / scrollWidth
    // A photo 4000 pixels wide that is laid out 400 wide has a scale of 10. A frame of 300 by 300,
    // scrolled 50 to the right, gives a canvas of 3000 by 3000 with the photo drawn at -500, so
    // the cut keeps the photo's full resolution.
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(clientWidth * scale)
    canvas.height = Math.round(clientHeight * scale)
    canvas.getContext('2d')?.drawImage(photo, -scrollLeft * scale, -scrollTop * scale)
    canvas.toBlob(
      (part) => {
        // The canvas hands over null when it can't be encoded, for instance because it is too
        // large.
        if (!part) return this.takeWhole()
        this.context?.close(new File([part], this.props.picture.name, { type: part.type }))
      },
      'image/jpeg',
      0.9,
    )
  }

  override getScreenColor() {
    return 'bg-ink'
  }

  override getToolBar() {
    return <ToolBar color="white" backIcon="cross" title={getString('photo')} onBack={this.performBack} />
  }

  override getBody() {
    const { shape, ownRatio = 1 } = this.state
    // The 0 of `original` is falsy and gives way to the photo's own ratio, or to 1 before that is
    // known. With a photo of 1.5 and a square frame the spread is 1.5 across and 1 down, so the
    // photo covers the frame and can be moved sideways only, until it is enlarged. A new shape or
    // ratio changes the key of `ZoomView`, which starts it afresh.
    const ratio = shapes[shape] || ownRatio
    return (
      <div class="@container-size flex h-full items-center justify-center">
        <div style={{ width: `min(100cqw, ${ratio * 100}cqh)`, aspectRatio: String(ratio) }}>
          <ZoomView
            key={`${shape} ${ownRatio}`}
            view={this.frame}
            spread={{ x: Math.max(1, ownRatio / ratio), y: Math.max(1, ratio / ownRatio) }}
            class="size-full"
          >
            <img
              ref={this.photo}
              src={this.address}
              alt={getString('photo')}
              draggable={false}
              class={`size-full ${this.state.ownRatio ? '' : 'invisible'}`}
              onLoad={this.onLoad}
              onError={this.takeWhole}
            />
          </ZoomView>
        </div>
      </div>
    )
  }

  /**
   * Draws the outline of the shape with its longer side at 26 px: 16x9 is 26 wide and about 15
   * high, an upright photo of 0.75 is 19.5 wide and 26 high.
   */
  private shapeButton(shape: Shape) {
    const ratio = shapes[shape] || this.state.ownRatio || 1
    const isChosen = shape === this.state.shape
    return (
      <Pressable
        key={shape}
        id={shape}
        label={`${ratio.toFixed(2)} : 1`}
        onTap={() => this.setState({ shape })}
        class={`flex size-12 items-center justify-center rounded ${isChosen ? 'bg-green-soft text-green-dark' : 'text-ink-soft'}`}
      >
        <span
          class={`block border-2 border-current ${shape === 'original' ? 'border-dashed' : ''}`}
          style={{ width: `${26 * Math.min(1, ratio)}px`, aspectRatio: String(ratio) }}
        />
      </Pressable>
    )
  }

  override getBottomBar() {
    return (
      <div class="bg-white">
        <div class="flex justify-evenly py-2">
          {(Object.keys(shapes) as Shape[]).map((shape) => this.shapeButton(shape))}
        </div>
        <BottomButton
          title={getString('done')}
          hasShadow={false}
          isEnabled={this.state.ownRatio !== undefined}
          onTap={this.crop}
        />
      </div>
    )
  }
}
