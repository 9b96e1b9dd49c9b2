import type { Outcome } from '../core/outcome'
import { getString } from './localization'

/** Why something didn't work, for whoever has no words of his own for it. */
export const getFailureReason = ({ status }: Outcome<unknown>) =>
  getString(status === 'offline' ? 'noInternetMessage' : 'someWentWrong')
