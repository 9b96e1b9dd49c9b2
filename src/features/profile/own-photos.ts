import { editOwnProfile } from '../../backend/profile-edit'
import { showChange } from '../../core/loading/changes'
import { sessionRenewed } from '../../core/session'
import { UploadList } from '../../core/upload-list'
import { storeFile } from '../../platform/camera'
import { removeUploadedFile } from '../../platform/object-store'

let photos: UploadList | undefined

// Whoever signs in next has a face of his own.
sessionRenewed.listen(() => {
  photos = undefined
})

/** Done only when the profile has the photo: nothing else that is typed in a form goes along. */
async function storePhoto(file: File): Promise<string> {
  const url = await storeFile(file)
  if (!url) return ''
  const outcome = await editOwnProfile('all', { profileImage: url })
  if (outcome.status === 'done') {
    showChange()
    return url
  }
  // His profile may have it all the same.
  const isInDoubt = outcome.status === 'unanswered' || (outcome.status === 'ended' && !outcome.isUndone)
  if (!isInDoubt) removeUploadedFile(url)
  return ''
}

/**
 * The photos of himself that a trader picks, each in place of the one before. They belong to no screen: one that still
 * travels arrives while he looks at another.
 */
export function getOwnPhotos(): UploadList {
  photos ??= new UploadList({ store: storePhoto, discard: removeUploadedFile, maximum: Number.POSITIVE_INFINITY })
  return photos
}
