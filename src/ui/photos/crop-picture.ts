import { openScreen } from '../../navigation/open-screen'
import { toJpeg } from '../../platform/pictures'

const loadCropScreen = () => import('./crop-screen').then(({ CropScreen }) => CropScreen)

/** Lets the trader choose a part of his photo, once `isWanted` says so; nothing when he goes back. */
export const cropPicture = async (photo: File, isWanted: () => Promise<boolean>) => {
  const picture = (await toJpeg(photo)) ?? photo
  if (!(await isWanted())) return undefined
  return openScreen<File, { picture: File }>(loadCropScreen, { picture }).closed
}
