import { isOnline } from '../core/connection'
import { showToast } from '../core/messages'
import { getFailureReason } from '../texts/failure-reason'

/** Says why something doesn't begin whose code could not be fetched. A page of its own says so itself. */
export const tellMissingCode = () => showToast(getFailureReason({ status: isOnline.peek() ? 'failed' : 'offline' }))

/** The code of something that isn't a page of its own; nothing when it doesn't come, and then he has been told. */
export const fetchCode = <File>(load: () => Promise<File>) => load().catch(tellMissingCode)
