import { AppPreferences } from '../core/app-preferences'
import { isPdfFile, uploadFile } from './object-store'
import type { PictureOrder } from './picture-worker'

/** The figures of a slip photographed from arm's length stay legible at this size and quality. */
const longestSide = 2048
const lowestQuality = 0.4

/** Opens the phone's own chooser, right after a tap. Nothing when the trader comes back without a file. */
function chooseFile(accept: string, capture?: 'environment'): Promise<File | undefined> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  if (capture) input.setAttribute('capture', capture)
  input.hidden = true
  // Some browsers forget the choice of an input that lies outside the page.
  document.body.append(input)
  return new Promise<File | undefined>((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0]))
    input.addEventListener('cancel', () => resolve(undefined))
    input.click()
  }).finally(() => input.remove())
}

/** A picture in the size in which it travels. One that this phone can't read, or that is small, stays as it is. */
export async function compressPicture(picture: File): Promise<File> {
  const quality = Math.max(lowestQuality, Math.min(1, AppPreferences.imageCompressionLimit / 100))
  const worker = new Worker(new URL('./picture-worker.ts', import.meta.url), { type: 'module' })
  const smaller = await new Promise<Blob | undefined>((resolve) => {
    worker.onmessage = ({ data }: MessageEvent<Blob | undefined>) => resolve(data)
    worker.onerror = () => resolve(undefined)
    worker.postMessage({ picture, longestSide, quality } satisfies PictureOrder)
  }).finally(() => worker.terminate())
  if (!smaller || smaller.size >= picture.size) return picture
  return new File([smaller], picture.name.replace(/(\.[^.]*)?$/, '.jpg'), { type: smaller.type })
}

/**
 * Puts a photo or document into the object store; "" when it could not be stored. A photo is made smaller only here:
 * on a cheap phone that takes seconds, in which it has to be in sight already.
 */
export const storeFile = async (file: File) =>
  uploadFile(file.type.startsWith('image/') ? await compressPicture(file) : file)

export const openCamera = () => chooseFile('image/*', 'environment')

export const getGalleryImage = () => chooseFile('image/*')

/** A document to attach, or why the chosen one can't be. */
export async function getPdfFile(): Promise<File | 'notPdf' | 'tooLarge' | undefined> {
  const file = await chooseFile('.pdf,application/pdf')
  if (!file) return undefined
  if (!isPdfFile(file.name)) return 'notPdf'
  return file.size / 1024 / 1024 <= AppPreferences.pdfSizeLimit ? file : 'tooLarge'
}
