import { Submit } from '../core/submit'
import { tellPlainFailure } from '../texts/failure-reason'

/**
 * The code of something that isn't a page of its own; nothing when it doesn't come, and then he has been told. A page
 * says so itself.
 */
export const fetchCode = <File>(load: () => Promise<File>) => load().catch(tellPlainFailure)

/** The same for what a second tap must not begin twice: while it is on its way, nothing comes back for that tap. */
export const codeFetcher = <File>(load: () => Promise<File>) => new Submit(() => fetchCode(load)).run
