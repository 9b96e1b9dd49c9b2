import workerAddress from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url'
import { done, type Outcome } from '../../core/outcome'
import { unlessCutOff } from '../../platform/connection'
import { fetchFile } from '../../platform/download'

/** The document, and the code that reads it: few need that, so it comes along. */
const fetchBoth = (address: string) => Promise.all([fetchFile(address), import('pdfjs-dist/legacy/build/pdf.mjs')])
type Both = Awaited<ReturnType<typeof fetchBoth>>

/** Fetches a document and makes it ready to be drawn. */
export async function openPdf(address: string) {
  const arrival = await unlessCutOff(
    fetchBoth(address).then(
      (both): Outcome<Both> => done(both),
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
