import workerAddress from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url'
import { fetchFile } from '../../platform/download'

/** Fetches a document and makes it ready to be drawn. The code for that comes along, since few need it. */
export async function openPdf(address: string) {
  const [file, { getDocument, GlobalWorkerOptions }] = await Promise.all([
    fetchFile(address),
    import('pdfjs-dist/legacy/build/pdf.mjs'),
  ])
  GlobalWorkerOptions.workerSrc = workerAddress
  // Documents come from other traders: nothing in them may run.
  return getDocument({ data: await file.arrayBuffer(), isEvalSupported: false, enableXfa: false }).promise
}

export type Pdf = Awaited<ReturnType<typeof openPdf>>
