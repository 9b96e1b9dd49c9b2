import { showToast } from '../../core/messages'
import { isPictureFile } from '../../platform/object-store'
import { type Sharing, shareImageFromUrl, sharePdfFromUrl } from '../../platform/share'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../buttons/button'
import { type Loader, showLoader, withLoader } from '../overlays/loader'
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

/** Brings sharing to its end and says what became of it where no share sheet did. */
export async function finishSharing(sharing: Promise<Sharing>) {
  const first = await sharing
  const last = first.status === 'ready' ? await askForTap(first.share) : first
  if (last?.status === 'failed') showToast(getString('someWentWrong'))
  if (last?.status === 'copied') showToast(getString('detailsCopied'))
}

/** Shares the document at an address, under a loader while it is fetched. */
export function sharePdf(address: string) {
  let loader: Loader | undefined
  return finishSharing(
    sharePdfFromUrl(address, {
      onProgressStart: () => {
        loader = showLoader()
      },
      onProgressEnd: () => loader?.close(),
    }),
  )
}

/** A receipt that is a picture goes out as one, all others as documents. */
export const shareReceipt = (address: string, isPicture = isPictureFile(address)) =>
  isPicture ? finishSharing(withLoader(shareImageFromUrl(address))) : sharePdf(address)

/** Shares a bill of sale, from the order or right after it was written. */
export function shareEZorvi(address: string) {
  if (tellIfOffline()) return
  return sharePdf(address)
}
