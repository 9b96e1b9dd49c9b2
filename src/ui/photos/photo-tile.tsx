/*
 * Draws one attached file with a layer on top that follows its state, and a button below for
 * removing it. The tile keeps no state: taps hand the upload back to the owner, whose change to it
 * brings the next look. While a file is uploading it can be opened but not removed; once it has
 * failed, the retry layer covers the picture and takes the tap instead of opening it.
 */
import { CircleX, RotateCw } from 'lucide-preact'
import type { UploadFileModel } from '../../core/upload-list'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { TextWithIcon } from '../cards/text-with-icon'
import { PhotoPicture } from './photo-picture'

interface Props {
  upload: UploadFileModel
  /** Width and height. */
  class?: string
  onTap: (upload: UploadFileModel) => unknown
  onRetry?: (upload: UploadFileModel) => unknown
  /**
   * Without it the tile has no button for removing, as with the photos of a saved record.
   */
  onRemove?: ((upload: UploadFileModel) => unknown) | undefined
  removeId?: string
}

/**
 * The layer lets taps through to the picture beneath, so a photo on its way can still be opened.
 * The three dots start 160 ms apart, which makes them bounce as a wave.
 */
const OnItsWay = () => (
  <span
    role="progressbar"
    aria-label={getString('loading')}
    class="pointer-events-none absolute inset-0 flex items-center justify-center gap-1.5 bg-white/60 text-green-dark"
  >
    {['0ms', '160ms', '320ms'].map((animationDelay) => (
      <span key={animationDelay} class="size-2.5 animate-bounce rounded-full bg-current" style={{ animationDelay }} />
    ))}
  </span>
)

/** An attached file and how it fares: on its way, stored, or not arrived and to be sent again. */
export const PhotoTile = ({
  upload,
  class: size = 'size-28',
  onTap,
  onRetry,
  onRemove,
  removeId = 'tv_remove',
}: Props) => {
  // Any state other than uploading and failed shows the bare picture.
  const { state } = upload
  return (
    <div>
      <div
        class={`relative overflow-hidden rounded bg-white shadow-md shadow-shadow ${size}`}
        data-testid="cv_image_holder"
      >
        <Pressable id="viewImage" onTap={() => onTap(upload)} class="block size-full">
          <PhotoPicture upload={upload} class="size-full" />
        </Pressable>
        {state === 'uploading' && <OnItsWay />}
        {state === 'failed' && (
          <Pressable
            id="retry_upload"
            onTap={() => onRetry?.(upload)}
            class="caption12ptMedium absolute! inset-0 flex flex-col items-center justify-center gap-1 rounded border-2 border-red bg-white/85 p-1 text-red-dark"
          >
            <RotateCw size={24} strokeWidth={1.5} />
            {getString('try_again')}
          </Pressable>
        )}
      </div>
      {onRemove && (
        <Pressable
          id={removeId}
          isEnabled={state !== 'uploading'}
          onTap={() => onRemove(upload)}
          class="mx-auto mt-3 flex text-ink-soft disabled:opacity-40"
        >
          <TextWithIcon
            title={getString('remove')}
            icon={<CircleX size={16} strokeWidth={1.5} class="shrink-0" />}
            iconSide="right"
            class="body2_14ptMedium gap-2"
          />
        </Pressable>
      )}
    </div>
  )
}
