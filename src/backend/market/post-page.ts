import { mapOutcome, type Outcome } from '../../core/outcome'
import type { PageOf } from '../../core/paged-list'
import { pageOf } from '../records/pages'
import type { DSListDataModel, DSListItemModel } from './ds-list-item-model'

const pageSize = 20

/** What tells posts apart. A buyer who always buys something may stand in a list without a post. */
export const getPostKey = ({ postId, owner, commodityName }: DSListItemModel) =>
  postId || `${owner?.userId} ${commodityName}`

/** For a list that is read page by page. */
export const toPostPage = (page: number, outcome: Outcome<DSListDataModel>): Outcome<PageOf<DSListItemModel>> =>
  mapOutcome(outcome, pageOf(page, pageSize))
