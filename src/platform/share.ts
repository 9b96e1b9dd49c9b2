import { done, type Outcome } from '../core/outcome'
import { copyToClipBoard } from './clipboard'
import { fetchFile, saveFile } from './download'

/**
 * How sharing ended. Without a share sheet a file is `saved` instead, and its message or a text `copied`. The sheet
 * opens only right after a tap: when the file took too long for that, it is `ready`, and `share` wants a tap of its own.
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

/** The file behind an address, with the name under which it is shared. */
export async function fetchToShare(
  address: string,
  kind: 'jpg' | 'pdf',
  leaving?: AbortSignal,
): Promise<Outcome<File>> {
  try {
    const content = await fetchFile(address, leaving)
    return done(new File([content], `${Date.now()}.${kind}`, { type: content.type }))
  } catch (error) {
    return { status: 'failed', error }
  }
}

/** A picture of a component, which may lie outside the window. */
export async function takeScreenShot(element: HTMLElement): Promise<Outcome<File>> {
  try {
    const { domToBlob } = await import('modern-screenshot')
    const picture = await domToBlob(element, { scale: 2, type: 'image/png' })
    return done(new File([picture], `${Date.now() * 1000}.png`, { type: 'image/png' }))
  } catch (error) {
    return { status: 'failed', error }
  }
}
