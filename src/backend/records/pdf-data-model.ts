import { recordReader, text } from './fields'

export type PdfDataModel = ReturnType<typeof readPdfDataModel>

/** Where a newly written e-bill lies. */
export const readPdfDataModel = recordReader({ url: text('url') })
