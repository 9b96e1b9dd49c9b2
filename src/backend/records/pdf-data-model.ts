import { recordReader, text } from './fields'

/** Where a newly written e-bill lies. */
export const readPdfDataModel = recordReader({ url: text('url') })
