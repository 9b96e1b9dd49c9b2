import type { JsonMap } from '../../core/json-readers'
import { recordReader, rows, whole } from './fields'

export type DSListDataModel = ReturnType<typeof readDSListDataModel>

/** A page of the demand and supply feed, its posts as they came, with the number of posts on all pages. */
export const readDSListDataModel = recordReader({
  results: rows('results', (post: JsonMap) => post),
  count: whole('count'),
})
