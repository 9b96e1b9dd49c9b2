import workerAddress from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url'
import { done, type Outcome } from '../../core/outcome'
import { fetchAppFile } from '../../platform/app-code'
import { unlessCutOff } from '../../platform/connection'
import { fetchFile } from '../../platform/download'

/** The document, and the code that reads it: few need that, so it comes along. */
const fetchAll = (address: string) =>
  Promise.all([fetchFile(address), import('pdfjs-dist/legacy/build/pdf.mjs'), fetchAppFile(workerAddress)])
type Fetched = Awaited<ReturnType<typeof fetchAll>>

/** Fetches a document and makes it ready to be drawn. */
export async function openPdf(address: string) {
  const arrival = await unlessCutOff(
    fetchAll(address).then(
      (files): Outcome<Fetched> => done(files),
      (error) => ({ status: 'failed', error }),
    ),
  )
  if (arrival.status !== 'done') return arrival
  const [file, { getDocument, GlobalWorkerOptions }] = arrival.value
  GlobalWorkerOptions.workerSrc = workerAddress
  // Documents come from other traders: nothing in them may run.
  const reading = getDocument({ data: await file.arrayBuffer(), isEvalSupported: false, enableXfa: false })
  return done(await reading.promise)
}

export type Pdf = Extract<Awaited<ReturnType<typeof openPdf>>, { status: 'done' }>['value']
