import { sessionRenewed } from '../../core/session'
import { storedUpload, type UploadList } from '../../core/upload-list'
import { createUploadList } from '../../ui/photos/add-file'
import { OnboardingController } from './onboarding-controller'

let photos: UploadList | undefined

// Whoever signs in next has a face of his own.
sessionRenewed.listen(() => {
  photos = undefined
})

/**
 * The photos of the trader who registers, each in place of the one before. They belong to no screen: one that still
 * travels arrives while he looks at another step.
 */
export function getProfilePhotos(): UploadList {
  const { profileImage } = OnboardingController.userData.peek()
  photos ??= createUploadList(Number.POSITIVE_INFINITY, profileImage ? [storedUpload(profileImage)] : [])
  return photos
}

/** The address of the latest photo that has arrived, "" without one. */
export const getArrivedPhoto = () => photos?.stored.value.at(-1)?.url ?? ''
