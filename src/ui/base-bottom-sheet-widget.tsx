import { Component, type ComponentChildren } from 'preact'
import { type AnyPage, PageContext } from '../navigation/page-stack'

/** The base of the sheets: a header that stays in sight above a body that scrolls. */
export abstract class BaseBottomSheetWidget<Props = object, State = object> extends Component<Props, State> {
  static override contextType = PageContext
  /** The sheet itself; `sheet.close(result)` closes it. */
  declare context: AnyPage | undefined

  abstract getBottomSheetHeader(): ComponentChildren
  abstract getBottomSheetBody(): ComponentChildren

  /** Colour utilities of the body, such as `bg-ground`. */
  getBoxDecoration() {
    return 'bg-white'
  }

  /** Once per opening: for the sheet's own analytics event. */
  onBottomSheetLoadEvent() {}

  override componentDidMount() {
    this.onBottomSheetLoadEvent()
  }

  override render() {
    return (
      <>
        <div class="sticky top-0 z-10 bg-white">{this.getBottomSheetHeader()}</div>
        <div class={`w-full ${this.getBoxDecoration()}`}>{this.getBottomSheetBody()}</div>
      </>
    )
  }
}
