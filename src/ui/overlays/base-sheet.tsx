import { X } from 'lucide-preact'
import { Component, type ComponentChildren } from 'preact'
import { type AnyPage, PageContext } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'

/** The base of the sheets: a header with a cross that stays in sight above a body that scrolls. */
export abstract class BaseSheet<Props = object, State = object> extends Component<Props, State> {
  static override contextType = PageContext
  /** The sheet itself; `sheet.close(result)` closes it. */
  declare context: AnyPage | undefined

  /** The handle by which a test finds the cross. */
  protected readonly closeId: string = 'ivCancel'

  abstract getBody(): ComponentChildren

  /** Beside the cross. */
  getTitle() {
    return ''
  }

  /** Colour and distance utilities of the header. */
  getHeaderDecoration() {
    return ''
  }

  /** Colour utilities of the body, such as `bg-ground`. */
  getBoxDecoration() {
    return 'bg-white'
  }

  /** Once per opening: for the sheet's own analytics event. */
  sendLoadEvent() {}

  override componentDidMount() {
    this.sendLoadEvent()
  }

  override render() {
    const title = this.getTitle()
    return (
      <>
        <div class="sticky top-0 z-10 bg-white">
          <div class={`flex items-center ${this.getHeaderDecoration()}`}>
            <Pressable
              id={this.closeId}
              label={getString('close')}
              onTap={() => this.context?.close()}
              class="flex rounded-full p-4"
            >
              <X size={24} strokeWidth={1.5} />
            </Pressable>
            {title && <h2 class="h4_20ptMedium min-w-0 flex-1 py-2 pr-4 text-ink">{title}</h2>}
          </div>
        </div>
        <div class={`w-full ${this.getBoxDecoration()}`}>{this.getBody()}</div>
      </>
    )
  }
}
