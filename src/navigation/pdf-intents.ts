import { openScreen } from './open-screen'

/** Shows a document in full. */
export const navigateToPDFView = (address: string) =>
  void openScreen(() => import('../features/pdf/pdf-view').then(({ PdfView }) => PdfView), { address })
