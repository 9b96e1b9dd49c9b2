import { showToast } from '../../core/messages'
import type { Outcome } from '../../core/outcome'
import { markPlace } from '../../navigation/when-in-front'
import { isPictureFile } from '../../platform/object-store'
import { fetchToShare, type Sharing, shareFile } from '../../platform/share'
import { tellFailure, tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../buttons/button'
import { fetchWithLoader } from '../overlays/loader'
import { openSheet } from '../overlays/open-overlay'

/** The share sheet opens only right after a tap: when the file took its time, this asks for another. */
async function askForTap(share: () => Promise<Sharing>): Promise<Sharing | undefined> {
  const sheet = openSheet<Promise<Sharing>>(
    <div class="p-4">
      <PrimaryButton title={getString('share_now')} id="btnShareNow" onTap={() => sheet.close(share())} />
    </div>,
  )
  return sheet.closed
}

/**
 * Brings sharing to its end and says what became of it where no share sheet did. By the time the file is there, he may
 * read something else: then it is offered once he is back where he has asked for it.
 */
export async function finishSharing(sharing: Promise<Sharing>, untilBack = markPlace()) {
  const first = await sharing
  const isOffered = first.status === 'ready' && (await untilBack())
  const last = isOffered ? await askForTap(first.share) : first
  if (last?.status === 'failed') showToast(getString('someWentWrong'))
  if (last?.status === 'copied') showToast(getString('detailsCopied'))
}

/** Shares a file, and a text with it, as soon as the file is there. */
export async function shareWhenReady(preparing: Promise<Outcome<File>>, text?: string) {
  const untilBack = markPlace()
  const file = await preparing
  if (file.status === 'done') await finishSharing(shareFile(file.value, text), untilBack)
  else tellFailure(file)
}

/** Shares the file at an address, under a loader while it is fetched: over a slow line that takes its time. */
export const shareFromAddress = (address: string, kind: 'jpg' | 'pdf', text?: string) =>
  shareWhenReady(
    fetchWithLoader((leaving) => fetchToShare(address, kind, leaving)),
    text,
  )

/** A receipt that is a picture goes out as one, all others as documents. */
export const shareReceipt = (address: string, isPicture = isPictureFile(address)) =>
  shareFromAddress(address, isPicture ? 'jpg' : 'pdf')

/** Shares a bill of sale, from the order or right after it was written. */
export function shareEZorvi(address: string) {
  if (tellIfOffline()) return
  return shareFromAddress(address, 'pdf')
}
