import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { readRows } from '../../core/json-readers'
import { PagedList, type PageOf } from '../../core/loading/paged-list'
import { done, mapOutcome, type Outcome } from '../../core/outcome'
import { unlessCutOff } from '../../platform/connection'
import { pageAfter } from '../records/pages'
import { readParty, type UserAgentModel } from '../records/user-agent-model'
import { getBuyers, getSuppliers } from '../rest-client/counterparties'
import { getTotalRecordsCount, getUserAgentsFromDB, insertDataToDB } from './counterparty-cache'
import { getSavedFilter, type PartyQuery } from './counterparty-filter'

type Answer = Promise<Outcome<PageOf<UserAgentModel>>>

const isEmpty = (query: PartyQuery) => Object.keys(query).length === 0

/** Looks in the phone's copy. Where that lacks some, its end isn't the list's: the rest comes with the connection. */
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
  readonly parties = new PagedList<UserAgentModel>((page, _, isRenewal) => this.load(page, isRenewal), {
    keyOf: ({ userId }) => userId,
    holds: 'party',
  })
  /** What is searched for, "" for everybody. */
  searchText = ''
  /** What is known of the present list. A late answer changes only what belongs to the search that had asked for it. */
  private progress = { query: {} as PartyQuery, total: 0, sent: [] as number[], pagesFromPhone: 0 }

  /** Only the counterparties tab has a filter. */
  constructor(private readonly isFiltered = false) {}

  readonly search = (text: string) => {
    this.searchText = text
    return this.parties.reload()
  }

  private getQuery(): PartyQuery {
    return { ...(this.searchText && { search: this.searchText }), ...(this.isFiltered && getSavedFilter()) }
  }

  private startAnew() {
    this.progress = { query: this.getQuery(), total: 0, sent: [], pagesFromPhone: 0 }
  }

  private async load(page: number, isRenewal = false): Answer {
    if (isRenewal && JSON.stringify(this.getQuery()) !== JSON.stringify(this.progress.query)) {
      // Without the search or filter that he has left meanwhile it is another list.
      void this.parties.reload()
      return { status: 'ended' }
    }
    // A page from the phone's copy is none of the back end's: once one is renewed, all have to be.
    const countsAnew = isRenewal && this.progress.pagesFromPhone > 0
    if (countsAnew) this.parties.expire()
    if (countsAnew || (page === 0 && !isRenewal)) this.startAnew()
    const { progress } = this
    const { query } = progress
    const getFilteredList = getUserRoleEnum() === 'ca' ? getSuppliers : getBuyers
    const pagesBefore = page - progress.pagesFromPhone
    const outcome = await unlessCutOff(getFilteredList(pagesBefore + 1, query))
    // A renewal does without the copy: what stands in the list is no older.
    if (outcome.status === 'offline' && !isRenewal) {
      const held = page === 0 ? [] : this.parties.rows.peek()
      const ids = held.map(({ userId }) => userId)
      const found = await findOnPhone(query, ids).catch(() => outcome)
      if (found.status === 'done') progress.pagesFromPhone += 1
      // There may be more of them than the phone knows.
      return mapOutcome(found, (answer) => ({ ...answer, total: Math.max(answer.total ?? 0, progress.total) }))
    }
    if (outcome.status !== 'done') return outcome

    const { count, results, sent } = outcome.value
    progress.total = count ?? 0
    const rowsBefore = progress.sent.slice(0, pagesBefore).reduce((sum, rows) => sum + rows, 0)
    progress.sent[pagesBefore] = sent
    // Nobody waits for the copy. Without room for it the list still comes from the back end.
    insertDataToDB(results, count, isEmpty(query)).catch(() => {})
    return mapOutcome(outcome, (answer) => ({
      ...pageAfter(rowsBefore)(answer),
      rows: readRows(results, readParty),
    }))
  }
}
