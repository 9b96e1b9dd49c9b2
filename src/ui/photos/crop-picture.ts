import { openScreen } from '../../navigation/open-screen'

/** Lets the trader choose a part of his photo; nothing when he goes back. */
export const cropPicture = (picture: File) =>
  openScreen<File, { picture: File }>(() => import('./crop-screen').then(({ CropScreen }) => CropScreen), { picture })
    .closed
