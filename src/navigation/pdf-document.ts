/** For a screen that shows a document as a part of itself. */
export const loadPdfDocument = () => import('../features/pdf/pdf-document').then(({ PdfDocument }) => PdfDocument)
