import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { getMapCheckedInt, getMapCheckedList, readRows } from '../../core/json-readers'
import { done, type Outcome } from '../../core/outcome'
import { PagedList, type PageOf } from '../../core/paged-list'
import { unlessCutOff } from '../../platform/connection'
import { readUserAgentModel, type UserAgentModel } from '../records/user-agent-model'
import { getCaFilteredList, getLaFilteredList } from '../rest-client/counterparties'
import { getTotalRecordsCount, getUserAgentsFromDB, insertDataToDB } from './counterparty-cache'
import { getSavedFilter, type PartyQuery } from './counterparty-filter'

type Answer = Promise<Outcome<PageOf<UserAgentModel>>>

const isEmpty = (query: PartyQuery) => Object.keys(query).length === 0

/** Where the copy on the phone lacks some, its end is no answer: the rest comes when the connection does. */
async function findOnPhone(query: PartyQuery, heldIds: readonly string[]): Answer {
  const [rows, { stored, matching }] = await Promise.all([
    getUserAgentsFromDB(query, heldIds),
    getTotalRecordsCount(query),
  ])
  const total = AppPreferences.loaderOrBuyerTotalCount
  const isWhole = total > 0 && stored >= total
  if (rows.length === 0 && !isWhole) return { status: 'offline' }
  return done({ rows, total: isEmpty(query) ? total || stored : matching, isLast: rows.length === 0 })
}

/** The trader's counterparties: a buyer's suppliers, a supplier's buyers. Without a connection the phone's copy. */
export class PartyPickerController {
  readonly parties = new PagedList<UserAgentModel>((_, rowsHeld) => this.load(rowsHeld), {
    keyOf: ({ userId }) => userId,
  })
  /** What is searched for, "" for everybody. */
  searchText = ''
  /** What the back end has answered of the present list. A late answer counts for the list that had asked for it. */
  private progress = { query: {} as PartyQuery, pages: 0, parties: 0 }

  /** Only the counterparties tab has a filter. */
  constructor(private readonly isFiltered = false) {}

  readonly search = (text: string) => {
    this.searchText = text
    return this.parties.reload()
  }

  private startAnew() {
    const query = { ...(this.searchText && { search: this.searchText }), ...(this.isFiltered && getSavedFilter()) }
    this.progress = { query, pages: 0, parties: 0 }
  }

  private async load(rowsHeld: number): Answer {
    if (rowsHeld === 0) this.startAnew()
    const { progress } = this
    const { query } = progress
    const getFilteredList = getUserRoleEnum() === 'ca' ? getLaFilteredList : getCaFilteredList
    const outcome = await unlessCutOff(getFilteredList(progress.pages + 1, query))
    if (outcome.status === 'offline') {
      const held = rowsHeld === 0 ? [] : this.parties.rows.peek()
      return findOnPhone(
        query,
        held.map(({ userId }) => userId),
      ).catch(() => outcome)
    }
    if (outcome.status !== 'done') return outcome

    // A page without its rows, or without how many there are, doesn't say that there are none.
    if (!Array.isArray(outcome.value.results) || outcome.value.count == null) return { status: 'failed' }
    const total = getMapCheckedInt(outcome.value, 'count')
    const results = getMapCheckedList(outcome.value, 'results', (party) => party)
    progress.pages += 1
    progress.parties += results.length
    // Nobody waits for the copy. Without room for it the list still comes from the back end.
    insertDataToDB(results, total, isEmpty(query)).catch(() => {})
    return done({ rows: readRows(results, readUserAgentModel), total, isLast: progress.parties >= total })
  }
}
