import { getCreditHistory } from '../../backend/credit/credit-history'
import { fetchOwnProfile } from '../../backend/own-profile'
import { PagedList } from '../../core/loading/paged-list'

/** What was paid from a credit line and paid back. */
export class CreditHistoryController {
  /** How the credit stands is in the trader's profile: it comes with the first page, so that figures and rows agree. */
  readonly entries = new PagedList(
    async (page, rowsBefore) => {
      const [history, profile] = await Promise.all([
        getCreditHistory(page, rowsBefore),
        page === 1 ? fetchOwnProfile() : undefined,
      ])
      return profile && profile.status !== 'done' ? profile : history
    },
    { firstPage: 1, keyOf: ({ id }) => id, holds: 'payment' },
  )
}
