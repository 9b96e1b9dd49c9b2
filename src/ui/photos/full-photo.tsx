import { Component } from 'preact'
import { Loadable } from '../../core/loading/loadable'
import { done, type Outcome } from '../../core/outcome'
import { unlessCutOff } from '../../platform/connection'
import { loadPicture } from '../../platform/pictures'
import { FileView } from './file-view'

interface Props {
  address: string
  label: string
}

type Picture = HTMLImageElement

/** One photo, as large as the place that it is given. */
export class FullPhoto extends Component<Props> {
  private readonly photo = new Loadable(
    () =>
      unlessCutOff(
        loadPicture(this.props.address).then(
          (picture): Outcome<Picture> => done(picture),
          () => ({ status: 'failed' }),
        ),
      ),
    { isFixed: true },
  )

  override componentDidMount() {
    void this.photo.reload()
  }

  /** The very picture that has arrived: another one of the same address might have to travel again. */
  private readonly show = (place: HTMLElement | null) =>
    place?.replaceChildren(Object.assign(this.photo.value.peek()!, { alt: this.props.label }))

  override render() {
    return (
      <FileView source={this.photo}>
        {() => <span ref={this.show} class="block size-full *:size-full *:object-contain" />}
      </FileView>
    )
  }
}
