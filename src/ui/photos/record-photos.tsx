import { ChevronRight } from 'lucide-preact'
import { AppPreferences } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import type { UploadFileModel } from '../../core/upload-list'
import { openUpload } from '../../navigation/photo-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { TextWithIcon } from '../cards/text-with-icon'
import { PhotoStrip } from './photo-strip'
import { PhotoTile } from './photo-tile'

interface Props {
  images: readonly UploadFileModel[]
  addPhotoEvent: string
  openPhotoEvent: string
  closePhotoEvent: string
  /** The opener's name in the events. */
  screen: string
  isManagedClient?: boolean
  /** A caption for the tile that adds. */
  label?: string
  /** Has the trader choose files, this many at most, and attaches them to the record. */
  onAdd: (room: number) => unknown
  /** What happens instead where nothing may be added. */
  notAllowedCallback?: (() => unknown) | undefined
  /** Shows who added what, where there is something to tell. */
  viewActivityCallback?: (() => unknown) | undefined
  /** Hears of every tap on the strip. */
  onAddClick?: () => unknown
}

const mostShownWithAdding = 100

/** The photos that a saved record has: to look at, and to add to. */
export const RecordPhotos = ({ images, label = '', onAddClick, ...props }: Props) => {
  const { screen, openPhotoEvent: openEvent, closePhotoEvent: closeEvent } = props

  const add = () => {
    onAddClick?.()
    if (props.notAllowedCallback) return props.notAllowedCallback()
    const most = AppPreferences.maxImagesAllowed
    sendGlobalEvent(props.addPhotoEvent, 'CLICK', { managed_client: props.isManagedClient ? 'Yes' : 'No', screen })
    if (images.length >= most) return showToast(fill(getString('cannotAddImagesMoreThanX'), most))
    return props.onAdd(most - images.length)
  }

  const open = (upload: UploadFileModel) => {
    onAddClick?.()
    return openUpload(upload, { openEvent, closeEvent, screen })
  }

  return (
    <section class="bg-ground">
      <div class="mb-4 flex items-center justify-between gap-4 px-4">
        <h2 class="subTitle1_16ptBold text-ink">{getString('supportingPhotos')}</h2>
        {props.viewActivityCallback && (
          <Pressable id="view_activity" onTap={props.viewActivityCallback} class="shrink-0">
            <TextWithIcon
              title={getString('view_activity')}
              icon={<ChevronRight size={16} />}
              iconSide="right"
              class="body2_14ptMedium gap-2 text-berry-dark"
            />
          </Pressable>
        )}
      </div>
      <PhotoStrip
        files={images}
        onAdd={images.length < mostShownWithAdding ? add : undefined}
        addId="addNewImage"
        prompt={label}
        addSize={label ? 'h-36 w-30' : 'size-30'}
        aloneSize={label ? 'h-36' : 'h-30'}
      >
        {(upload) => <PhotoTile upload={upload} onTap={open} class={label ? 'h-36 w-30' : 'size-30'} />}
      </PhotoStrip>
    </section>
  )
}
