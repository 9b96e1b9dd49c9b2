import { openScreen } from '../../navigation/open-screen'
import { toJpeg } from '../../platform/pictures'

const loadCropScreen = () => import('./crop-screen').then(({ CropScreen }) => CropScreen)

/** Lets the trader choose a part of his photo; nothing when he goes back. */
export const cropPicture = async (photo: File) => {
  const picture = (await toJpeg(photo)) ?? photo
  return openScreen<File, { picture: File }>(loadCropScreen, { picture }).closed
}
