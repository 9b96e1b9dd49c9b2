import { tellPlainFailure } from '../texts/failure-reason'

/**
 * The code of something that isn't a page of its own; nothing when it doesn't come, and then he has been told. A page
 * says so itself.
 */
export const fetchCode = <File>(load: () => Promise<File>) => load().catch(tellPlainFailure)
