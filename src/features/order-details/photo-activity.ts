import type { OrderImageUrl } from '../../backend/orders/order'
import { getDateFromString } from '../../core/dates'

/** Files that one trader has added at about the same time. */
export interface PhotoBatch {
  creatorId: string
  creatorName: string
  /** Nothing for files of which nobody knows. */
  addedAt: Date | undefined
  urls: string[]
}

const slot = 10 * 60_000

/** Who has added which files, newest first; undated ones go last. */
export function getPhotoBatches(images: readonly OrderImageUrl[]): PhotoBatch[] {
  const batches = new Map<string, PhotoBatch>()
  for (const { creatorId, creatorName, createdOn, url } of images) {
    const addedAt = getDateFromString(createdOn)
    const key = `${creatorId}_${addedAt && Math.round(addedAt.getTime() / slot)}`
    const batch = batches.get(key)
    if (batch) batch.urls.push(url)
    else batches.set(key, { creatorId, creatorName, addedAt, urls: [url] })
  }
  return [...batches.values()].sort((one, other) => (other.addedAt?.getTime() ?? 0) - (one.addedAt?.getTime() ?? 0))
}
