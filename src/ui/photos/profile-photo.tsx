/*
 * Draws a round photo, or a placeholder where there is none, as one button whose look and action
 * follow the upload's state. A failed photo turns the tap into a retry; otherwise the tap asks for
 * a change. The picture is keyed by the upload's id, so a new photo mounts afresh and gets its own
 * local address.
 */
import { RotateCw } from 'lucide-preact'
import type { RoleEnum } from '../../core/app-preferences'
import type { UploadFileModel } from '../../core/upload-list'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { ProgressRing } from '../overlays/progress-bar'
import { CameraPicture } from '../pictures/camera-picture'
import { PersonPlaceholder } from '../pictures/person-placeholder'
import { PhotoPicture } from './photo-picture'

interface Props {
  /** The latest one, whatever has become of it. */
  photo: UploadFileModel | undefined
  /** Another one is picked, and will take its place. */
  isComing: boolean
  role: RoleEnum
  id: string
  /**
   * Also called while a photo is on its way, since only a failed one leads the tap elsewhere.
   */
  onChange: () => unknown
  /** Sends one again that didn't arrive. */
  onRetry: () => unknown
}

/** The trader's own face. A tap changes it. */
export const ProfilePhoto = ({ photo, isComing, role, id, onChange, onRetry }: Props) => {
  // A new pick counts as on its way before it has an upload of its own, while photo is still the
  // previous one.
  const isOnItsWay = isComing || photo?.state === 'uploading'
  // A new pick outweighs an old failure: with a failed photo and isComing true, the ring shows and
  // no retry is offered.
  const hasFailed = !isComing && photo?.state === 'failed'
  return (
    <Pressable
      id={id}
      label={getString(hasFailed ? 'try_again' : 'addProfilePhoto')}
      onTap={hasFailed ? onRetry : onChange}
      class="rounded-full"
    >
      <span class="relative block size-30 overflow-hidden rounded-full border-4 border-white shadow-lg shadow-shadow">
        {photo ? (
          <PhotoPicture key={photo.id} upload={photo} class="size-full" />
        ) : (
          <PersonPlaceholder size={112} role={role} />
        )}
        {isOnItsWay && (
          <span class="absolute inset-0 flex items-center justify-center bg-white/60">
            <ProgressRing class="size-8 border-4 text-green" />
          </span>
        )}
        {hasFailed && (
          <span class="absolute inset-0 flex items-center justify-center bg-white/80 text-red-dark">
            <RotateCw size={32} strokeWidth={1.5} />
          </span>
        )}
      </span>
      {!isOnItsWay && !hasFailed && <CameraPicture size={40} class="absolute right-0 bottom-0" />}
    </Pressable>
  )
}
