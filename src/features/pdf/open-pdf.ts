import workerAddress from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url'
import { keepFile, readKeptFile } from '../../core/kept-files'
import { done, type Outcome } from '../../core/outcome'
import { currentSession } from '../../core/session'
import { fetchAppFile } from '../../platform/app-code'
import { unlessCutOff } from '../../platform/connection'
import { fetchFile } from '../../platform/download'

/** Whether a document is kept on the phone: taken from there, or first brought up to date. */
export type Keeping = 'reuse' | 'renew' | undefined

const getFile = async (address: string, keeping: Keeping) =>
  (keeping === 'reuse' && (await readKeptFile(address))) || fetchFile(address)

/** The document, and the code that reads it: few need that, so it comes along. */
const fetchAll = (address: string, keeping: Keeping) =>
  Promise.all([getFile(address, keeping), import('pdfjs-dist/legacy/build/pdf.mjs'), fetchAppFile(workerAddress)])
type Fetched = Awaited<ReturnType<typeof fetchAll>>

/** Fetches a document and makes it ready to be drawn. */
export async function openPdf(address: string, keeping?: Keeping) {
  const session = currentSession()
  const arrival = await unlessCutOff(
    fetchAll(address, keeping).then(
      (files): Outcome<Fetched> => done(files),
      (error) => ({ status: 'failed', error }),
    ),
  )
  if (arrival.status !== 'done') return arrival
  const [file, { getDocument, GlobalWorkerOptions }] = arrival.value
  GlobalWorkerOptions.workerSrc = workerAddress
  // Documents come from other traders: nothing in them may run.
  const reading = getDocument({ data: await file.arrayBuffer(), isEvalSupported: false, enableXfa: false })
  const pdf = await reading.promise
  // Only now it is certain that no page of a public network has come in its place.
  if (keeping && !session.isOver) void keepFile(address, file)
  return done(pdf)
}

export type Pdf = Extract<Awaited<ReturnType<typeof openPdf>>, { status: 'done' }>['value']
