/*
 * Shows the files attached to a record as a heading, a count and a row of tiles that scrolls
 * sideways. It keeps no state: everything follows from `images`, and changes are left to the
 * caller through `onEditClick`, which gets the same list back. A tap on a tile goes to
 * `openUpload` instead.
 */
import { Pencil, Plus } from 'lucide-preact'
import type { UploadFileModel } from '../../core/upload-list'
import { openUpload } from '../../navigation/photo-intents'
import { getString } from '../../texts/localization'
import { RoundButton } from '../buttons/button'
import { PhotoTile } from './photo-tile'

interface Props {
  images: readonly UploadFileModel[]
  /** Without it they are only there to be looked at. */
  onEditClick?: ((images: readonly UploadFileModel[]) => unknown) | undefined
  /**
   * An empty text counts as none: the heading for supporting photos stands in for it.
   */
  titleText?: string
}

/**
 * Defined outside the component, so the tiles get the same function at each drawing. The screen
 * name is the same wherever the slider stands.
 */
const open = (upload: UploadFileModel) => openUpload(upload, { screen: 'edit_order' })

/** How many files are attached, what they are, and the way to change that. */
export const AddImageSlider = ({ images, onEditClick, titleText }: Props) => {
  // Decides the icon, the words and whether there is a row: with 0 a plus, "add" and no list; with
  // 1 a pencil and the singular; from 2 on the plural.
  const count = images.length
  const Icon = count > 0 ? Pencil : Plus
  return (
    <section>
      <div class="flex items-center justify-between gap-4 p-4 pb-2">
        <div class="min-w-0">
          <h2 class="caption12ptRegular">{titleText || getString('supportingPhotos')}</h2>
          <p class="body2_14ptMedium mt-2">
            {count > 0 ? `${count} ${getString(count === 1 ? 'photo' : 'photos')}` : getString('no_photos')}
          </p>
        </div>
        {onEditClick && (
          <RoundButton
            id="edit_photos"
            size="medium"
            title={getString(count > 0 ? 'edit1' : 'add')}
            icon={<Icon size={16} strokeWidth={1.5} />}
            onTap={() => onEditClick(images)}
            class="shrink-0 bg-white text-berry"
          />
        )}
      </div>
      {count > 0 && (
        <ul class="flex gap-2 overflow-x-auto px-4 pb-2 [scrollbar-width:none]">
          {images.map((upload) => (
            <li key={upload.id} class="shrink-0">
              <PhotoTile upload={upload} onTap={open} class="size-16" />
            </li>
          ))}
        </ul>
      )}
    </section>
  )
}
