import { downloadNews } from './download-news'
import { extensionOf, getImageUrl } from './object-store'

const patience = 60_000

/** The file behind an address. Fails for everything else that a server may answer, error pages included. */
export async function fetchFile(address: string): Promise<Blob> {
  const reply = await fetch(address, { signal: AbortSignal.timeout(patience) })
  if (!reply.ok) throw new Error(`The file was answered with ${reply.status}`)
  return reply.blob()
}

/** Puts a file among the phone's downloads and says so. The browser shows it there, and opens it at a tap. */
export function saveFile(file: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), patience)
  downloadNews.emit('fileDownloaded')
}

/** Saves a receipt or bill on the phone and says how it went. True when it is there. */
export async function downloadFile(address: string | null | undefined): Promise<boolean> {
  if (!address) return false
  downloadNews.emit('fileDownloading')
  try {
    const file = await fetchFile(address)
    saveFile(file, `Zorvi-${crypto.randomUUID()}.${extensionOf(getImageUrl(address), file.type)}`)
    return true
  } catch {
    downloadNews.emit('fileNotDownloaded')
    return false
  }
}
