import { downloadNews } from './download-news'
import { extensionOf, getImageUrl } from './object-store'

const patience = 60_000

/**
 * The file behind an address, for as long as something comes and nobody has left it. Fails for everything else that a
 * server may answer, error pages included.
 */
export async function fetchFile(address: string, leaving?: AbortSignal): Promise<Blob> {
  const stop = new AbortController()
  const giveUp = () => stop.abort()
  leaving?.addEventListener('abort', giveUp)
  let silence = setTimeout(giveUp, patience)
  const hear = new TransformStream<Uint8Array, Uint8Array>({
    transform(part, file) {
      clearTimeout(silence)
      silence = setTimeout(giveUp, patience)
      file.enqueue(part)
    },
  })
  try {
    const reply = await fetch(address, { signal: stop.signal })
    if (!reply.ok) throw new Error(`The file was answered with ${reply.status}`)
    return await new Response(reply.body?.pipeThrough(hear), reply).blob()
  } finally {
    clearTimeout(silence)
  }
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
