/*
 * Draws an upload as a document sign if its name or address is that of a PDF, else as a picture.
 * The local file is preferred to the stored address, so a photo can be seen before it has arrived.
 */
import { ImageIcon } from 'lucide-preact'
import { Component } from 'preact'
import type { UploadFileModel } from '../../core/upload-list'
import { isPdfFile } from '../../platform/object-store'
import { getString } from '../../texts/localization'
import { NetworkImageView } from '../pictures/network-image-view'
import { PdfFile } from '../pictures/pdf-file'

interface Props {
  upload: UploadFileModel
  class?: string
}

const StandIn = () => (
  <span class="flex items-center justify-center bg-ground text-ink-faint">
    <ImageIcon size={32} strokeWidth={1.5} />
  </span>
)

/** What an attached file looks like: a photo itself, from this phone while it is here, or the sign of a document. */
export class PhotoPicture extends Component<Props> {
  /**
   * Made once, from the upload given first. Whoever puts another upload in its place must change
   * the key, or the old picture stays.
   */
  private readonly localAddress = this.props.upload.file && URL.createObjectURL(this.props.upload.file)

  /**
   * An object URL holds on to its file until it is revoked.
   */
  override componentWillUnmount() {
    if (this.localAddress) URL.revokeObjectURL(this.localAddress)
  }

  override render({ upload: { file, url }, class: look = '' }: Props) {
    // The file's name comes first, and the address is asked only where there is no local file.
    if (isPdfFile(file?.name ?? url))
      return (
        <span role="img" aria-label="PDF" class={`flex items-center justify-center bg-ground ${look}`}>
          <PdfFile size={56} />
        </span>
      )
    return (
      <span role="img" aria-label={getString('photo')} class={`block ${look}`}>
        <NetworkImageView imageUrl={this.localAddress ?? url} placeholder={<StandIn />} class="size-full" />
      </span>
    )
  }
}
