import { AppPreferences } from '../core/app-preferences'
import type { PictureOrder } from './picture-worker'

/** The figures of a slip photographed from arm's length stay legible at this size and quality. */
const longestSide = 2048
const lowestQuality = 0.4

/** The picture at an address, ready to be shown. Fails when it can't be had, and for whatever this browser can't draw. */
export function loadPicture(address: string): Promise<HTMLImageElement> {
  const picture = new Image()
  return new Promise((resolve, reject) => {
    picture.onload = () => resolve(picture)
    picture.onerror = () => reject(new Error('No picture came from the address'))
    picture.src = address
  })
}

/** The picture in a file, whatever its name and type say. */
export function readPicture(file: Blob): Promise<HTMLImageElement> {
  const address = URL.createObjectURL(file)
  return loadPicture(address).finally(() => URL.revokeObjectURL(address))
}

/** Nothing when the picture can't be drawn. */
async function drawSmaller(picture: PictureOrder['picture']): Promise<Blob | undefined> {
  const quality = Math.max(lowestQuality, Math.min(1, AppPreferences.imageCompressionLimit / 100))
  const worker = new Worker(new URL('./picture-worker.ts', import.meta.url), { type: 'module' })
  return new Promise<Blob | undefined>((resolve) => {
    worker.onmessage = ({ data }: MessageEvent<Blob | undefined>) => resolve(data)
    worker.onerror = () => resolve(undefined)
    worker.postMessage({ picture, longestSide, quality } satisfies PictureOrder)
  }).finally(() => worker.terminate())
}

const isJpeg = async (file: Blob) => {
  const [first, second, third] = new Uint8Array(await file.slice(0, 3).arrayBuffer())
  return first === 0xff && second === 0xd8 && third === 0xff
}

/** A drawing made of lines has to be laid out by a page before a worker can take it. */
const drawSmallerFromPage = (picture: Blob) =>
  readPicture(picture)
    .then((laidOut) => createImageBitmap(laidOut))
    .then(drawSmaller)
    .catch(() => undefined)

/** A picture in the form and size in which it travels, and that every phone can show. Nothing when it can't be drawn. */
export async function toJpeg(picture: File): Promise<File | undefined> {
  const original = (await isJpeg(picture)) ? picture : undefined
  const drawn = (await drawSmaller(picture)) ?? original ?? (await drawSmallerFromPage(picture))
  const jpeg = original && drawn && original.size <= drawn.size ? original : drawn
  return jpeg && new File([jpeg], withEnding(picture.name, 'jpg'), { type: 'image/jpeg' })
}

/** The name with the ending that tells what is in the file. */
export const withEnding = (name: string, ending: string) => name.replace(/(\.[^.]*)?$/, `.${ending}`)
