import { Happening } from '../core/happening'

/** How a download goes, by the key of the text that says so. The root shows it to the trader. */
export const downloadNews = new Happening<'fileDownloading' | 'fileDownloaded' | 'fileNotDownloaded'>()
