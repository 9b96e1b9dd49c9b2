import { CirclePlus } from 'lucide-preact'
import { Component } from 'preact'
import type { UploadFileModel, UploadList } from '../../core/upload-list'
import { openUpload } from '../../navigation/photo-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { addFile, retryUpload } from '../../ui/photos/add-file'
import { DashedBox } from '../../ui/photos/dashed-box'
import { PhotoTile } from '../../ui/photos/photo-tile'
import type { KycPhoto } from './kyc-forms'

/** A card can be seen whole, also where two photos stand beside each other. */
const size = 'aspect-3/2 max-h-40 w-full'

interface Props {
  photo: KycPhoto
  list: UploadList
  isLocked: boolean
}

/** The photo of one paper, or the place where it is added. One that was accepted stays. */
export class KycPhotoTile extends Component<Props> {
  private readonly add = async () => {
    const { screen, sheetTitle } = this.props.photo
    if (tellIfOffline()) return
    sendGlobalEvent('app_photo_upload', 'CLICK', { screen })
    await addFile(this.props.list, { screen, title: sheetTitle, isCropped: true })
  }

  private readonly open = (upload: UploadFileModel) => openUpload(upload, { screen: this.props.photo.screen })

  override render({ photo: { id, label, removeId }, list, isLocked }: Props) {
    const upload = list.files.value[0]
    if (upload)
      return (
        <PhotoTile
          upload={upload}
          class={size}
          onTap={this.open}
          onRetry={(failed) => retryUpload(list, failed)}
          onRemove={isLocked ? undefined : list.remove}
          removeId={removeId}
        />
      )
    return (
      <Pressable id={id} onTap={this.add} class="block w-full">
        <DashedBox class={`gap-3 ${size} p-2 text-green-dark`}>
          <CirclePlus size={32} strokeWidth={1.25} />
          <span class="body2_14ptMedium text-center">{getString(label)}</span>
        </DashedBox>
      </Pressable>
    )
  }
}
