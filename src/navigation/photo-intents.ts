import type { UploadFileModel } from '../core/upload-list'
import { isPdfFile } from '../platform/object-store'
import { tellIfOffline } from '../texts/failure-reason'
import { openScreen } from './open-screen'
import { navigateToPDFView } from './pdf-intents'

interface PhotoEvents {
  openEvent: string
  closeEvent: string
  /** The opener's name in the events. */
  screen: string
}

export interface ImageViewerProps extends PhotoEvents {
  images: readonly string[]
}

/** The photos of a post. The result is "" when the trader has closed them with the cross. */
export const imageViewerIntent = (images: readonly string[]) =>
  openScreen<string, ImageViewerProps>(
    () => import('../ui/photos/image-viewer').then(({ ImageViewer }) => ImageViewer),
    {
      images,
      openEvent: 'app_ds_feed_listing_photo_open',
      closeEvent: 'app_ds_feed_listing_photo_close',
      screen: 'ds_feed_post',
    },
  ).closed

/** One photo on a dark ground. */
const openPhoto = (address: string, events: PhotoEvents) =>
  openScreen(() => import('../ui/photos/image-viewer').then(({ ImageViewFullScreen }) => ImageViewFullScreen), {
    images: [address],
    ...events,
  })

/** One file of a record: a document in its viewer, a photo in full. */
export function openStoredFile(address: string, events: PhotoEvents) {
  if (!isPdfFile(address)) openPhoto(address, events)
  else if (!tellIfOffline('noInternetConnection')) navigateToPDFView(address)
}

const usualEvents = {
  openEvent: 'app_orders_details_zorvi_photo_open',
  closeEvent: 'app_orders_details_zorvi_photo_close',
}

/** One file of a form. What was picked on this phone is shown from there, also while it still travels. */
export async function openUpload({ file, url }: UploadFileModel, events: Partial<PhotoEvents> & { screen: string }) {
  const all = { ...usualEvents, ...events }
  if (!file) return openStoredFile(url, all)
  const address = URL.createObjectURL(file)
  await (isPdfFile(file.name) ? navigateToPDFView(address) : openPhoto(address, all)).closed
  URL.revokeObjectURL(address)
}
