import { AppPreferences } from '../core/app-preferences'
import { keepForms } from '../core/forms/kept-forms'
import { isPdfFile, uploadFile } from './object-store'
import { readPicture, toJpeg, withEnding } from './pictures'

/** Opens the phone's own chooser, right after a tap. Nothing when the trader comes back without a file. */
async function chooseFile(accept: string, onPicked?: () => void, capture?: 'environment'): Promise<File | undefined> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  if (capture) input.setAttribute('capture', capture)
  input.hidden = true
  // Some browsers forget the choice of an input that lies outside the page.
  document.body.append(input)
  // While he takes a photo, a cheap phone throws the page away.
  keepForms()
  const file = await new Promise<File | undefined>((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0]))
    input.addEventListener('cancel', () => resolve(undefined))
    input.click()
  }).finally(() => input.remove())
  if (file) onPicked?.()
  return file
}

/** Why a chosen file can't be attached. */
export type Refusal = 'notPicture' | 'notPdf' | 'tooLarge'

type Choice = Promise<File | Refusal | undefined>

/** What is in a chosen file counts, not what it is called. From here on its ending says whether it is a document. */
const named = (file: File, ending: 'jpg' | 'pdf', type = file.type) =>
  new File([file], withEnding(file.name, ending), { type })

async function choosePicture(onPicked?: () => void, capture?: 'environment'): Choice {
  const file = await chooseFile('image/*', onPicked, capture)
  if (!file) return undefined
  // Some browsers show a film where a picture belongs.
  const isPicture = !file.type.startsWith('video/') && (await readPicture(file).catch(() => undefined))
  return isPicture ? named(file, 'jpg') : 'notPicture'
}

export const openCamera = (onPicked?: () => void) => choosePicture(onPicked, 'environment')

export const getGalleryImage = (onPicked?: () => void) => choosePicture(onPicked)

/** Some programs write a few lines of their own above the mark. */
const hasPdfMark = async (file: Blob) => {
  const beginning = await file
    .slice(0, 1024)
    .text()
    .catch(() => '')
  return beginning.includes('%PDF-')
}

export async function getPdfFile(onPicked?: () => void): Choice {
  const file = await chooseFile('.pdf,application/pdf', onPicked)
  if (!file) return undefined
  if (!(await hasPdfMark(file))) return 'notPdf'
  return file.size / 1024 / 1024 <= AppPreferences.pdfSizeLimit ? named(file, 'pdf', 'application/pdf') : 'tooLarge'
}

/**
 * Puts a photo or document into the object store; "" when it could not be stored. A photo is made smaller only here:
 * on a cheap phone that takes seconds, in which it has to be in sight already.
 */
export async function storeFile(file: File): Promise<string> {
  const travelling = isPdfFile(file.name) ? file : await toJpeg(file)
  return travelling ? uploadFile(travelling) : ''
}
