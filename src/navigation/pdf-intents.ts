import { openScreen } from './open-screen'

/** Shows a document in full. */
export const navigateToPDFView = (address: string) =>
  openScreen(() => import('../features/pdf/pdf-view').then(({ PdfView }) => PdfView), { address })

/** For a screen that shows a document as a part of itself. */
export const loadPdfDocument = () => import('../features/pdf/pdf-document').then(({ PdfDocument }) => PdfDocument)
