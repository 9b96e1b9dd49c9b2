import { copyToClipBoard } from './clipboard'
import { fetchFile, saveFile } from './download'

/**
 * How sharing ended. Without a share sheet a file is `saved` instead, and its message or a text `copied`. The sheet
 * opens only right after a tap: when fetching took too long for that, the file is `ready`, and `share` wants a tap of
 * its own.
 */
export type Sharing =
  | { status: 'shared' | 'cancelled' | 'saved' | 'copied' | 'failed' }
  | { status: 'ready'; share: () => Promise<Sharing> }

async function handOver({ files, text = '' }: ShareData): Promise<Sharing> {
  const isCopied = text !== '' && (await copyToClipBoard(text))
  for (const file of files ?? []) saveFile(file, file.name)
  if (files) return { status: 'saved' }
  return { status: isCopied ? 'copied' : 'failed' }
}

async function openShareSheet(data: ShareData, isOwnTap = false): Promise<Sharing> {
  if (!navigator.share || navigator.canShare?.(data) === false) return handOver(data)
  try {
    await navigator.share(data)
    return { status: 'shared' }
  } catch (error) {
    const reason = error instanceof DOMException ? error.name : ''
    // The second stands for a sheet that is open already.
    if (reason === 'AbortError' || reason === 'InvalidStateError') return { status: 'cancelled' }
    if (reason === 'NotAllowedError' && !isOwnTap) return { status: 'ready', share: () => openShareSheet(data, true) }
    return handOver(data)
  }
}

export const shareText = (text: string | null | undefined) => openShareSheet({ text: text ?? '' })

export const shareFile = (file: File, text = '') => openShareSheet(text ? { files: [file], text } : { files: [file] })

async function shareFromUrl(address: string, name: string, text: string, onFetched?: () => void): Promise<Sharing> {
  let file: File
  try {
    const content = await fetchFile(address)
    file = new File([content], name, { type: content.type })
  } catch {
    return { status: 'failed' }
  } finally {
    onFetched?.()
  }
  return shareFile(file, text)
}

export const shareImageFromUrl = async (address: string | null | undefined, { message = '' } = {}): Promise<Sharing> =>
  address ? shareFromUrl(address, `${Date.now()}.jpg`, message) : { status: 'cancelled' }

/** `onProgressEnd` comes before the share sheet opens, so that no loader lies over it. */
export async function sharePdfFromUrl(
  address: string | null | undefined,
  { onProgressStart, onProgressEnd }: { onProgressStart?: () => void; onProgressEnd?: () => void } = {},
): Promise<Sharing> {
  if (!address) return { status: 'cancelled' }
  onProgressStart?.()
  return shareFromUrl(address, `${Date.now()}.pdf`, '', onProgressEnd)
}

export interface ShareText {
  message?: string
  referralLink?: string
}

/** Shares a picture of a component, which may lie outside the window. */
export async function shareScreenShot(
  element: HTMLElement,
  { message = '', referralLink = '' }: ShareText = {},
): Promise<Sharing> {
  let picture: Blob
  try {
    const { domToBlob } = await import('modern-screenshot')
    picture = await domToBlob(element, { scale: 2, type: 'image/png' })
  } catch {
    return { status: 'failed' }
  }
  const file = new File([picture], `${Date.now() * 1000}.png`, { type: 'image/png' })
  return shareFile(file, `${message} ${referralLink}`.trim())
}
