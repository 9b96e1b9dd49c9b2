import { AppPreferences } from '../../core/app-preferences'
import {
  getMapCheckedDouble,
  getMapCheckedList,
  getMapCheckedMap,
  getMapCheckedString,
  getMapCheckedTruth,
  type JsonMap,
  parseJsonMap,
} from '../../core/json-readers'
import { longAgo, readAnswer } from '../../core/loading/changes'
import { DatabaseHelper } from '../database/database-helper'
import type { Row, SqlValue } from '../database/trader-tables'
import { readParty } from '../records/user-agent-model'
import type { PartyQuery } from './counterparty-filter'

const table = 'user_agents_loaders_buyers_table'

/** Columns that hold a member of the received record as a text, and the member's key. */
const members = {
  user_id: 'user_id',
  firstName: 'first_name',
  businessName: 'business_name',
  location: 'location',
  role: 'role',
  username: 'username',
  profileStatus: 'profile_status',
  globalCa: 'global_ca',
  globalLa: 'global_la',
  zorviAssured: 'zorvi_assured',
  mappedLocation: 'mapped_location',
  profileImage: 'profile_image',
  pendingAmount: 'pending_amount',
  hasInvalidNumber: 'has_invalid_number',
  isFarmer: 'is_farmer',
  business_items: 'business_items',
  district: 'district',
}

const accountKeys = ['holder_name', 'account_number', 'ifsc', 'is_visible']

/** Framed by commas, so that ",7," finds a 7 and no 17. */
const getCommodityIds = (party: JsonMap) =>
  `,${getMapCheckedList(party, 'business_items', (item) => `${getMapCheckedString(item, 'id')},`).join('')}`

function toRow(party: JsonMap): Record<string, SqlValue> {
  const account = getMapCheckedMap(party, 'virtual_account')
  return {
    ...Object.fromEntries(Object.entries(members).map(([column, key]) => [column, getMapCheckedString(party, key)])),
    ...Object.fromEntries(accountKeys.map((key) => [key, getMapCheckedString(account, key)])),
    laRating: getMapCheckedDouble(party, 'la_rating'),
    caRating: getMapCheckedDouble(party, 'ca_rating'),
    isManagedClient: getMapCheckedTruth(party, 'is_mq', false),
    districtId: getMapCheckedString(getMapCheckedMap(party, 'district'), 'district_id'),
    commodity_ids: getCommodityIds(party),
    pending_amount: getMapCheckedDouble(party, 'pending_amount'),
  }
}

/** As the back end writes it: "4.0". */
const ratingText = (rating: unknown) => (Number.isInteger(rating) ? `${rating}.0` : rating)

const fromRow = (row: Row) =>
  readParty({
    ...Object.fromEntries(Object.entries(members).map(([column, key]) => [key, row[column]])),
    ...parseJsonMap(`{"business_items": ${row.business_items || null}, "district": ${row.district || null}}`),
    la_rating: ratingText(row.laRating),
    ca_rating: ratingText(row.caRating),
    is_mq: row.isManagedClient,
    virtual_account: row.account_number && row,
  })

const columns = Object.keys(toRow({}))

/** Whoever is there already is written anew, in his old place. */
const upsert = `
  INSERT INTO ${table} (${columns}) VALUES (${columns.map(() => '?')})
  ON CONFLICT (user_id) DO UPDATE SET ${columns.map((column) => `${column} = excluded.${column}`)}`

/** Copies counterparties as they were received. Without a filter, `total` counts them all, and is kept too. */
export async function insertDataToDB(parties: readonly JsonMap[], total: number | undefined, isUnfiltered: boolean) {
  const known = parties.filter((party) => getMapCheckedString(party, 'user_id'))
  if (known.length === 0) return
  await DatabaseHelper.transaction([{ sql: upsert, rows: known.map((party) => Object.values(toRow(party))) }])
  if (isUnfiltered && total !== undefined) AppPreferences.loaderOrBuyerTotalCount = total
}

/** A condition whose value is absent holds for everybody. */
const matches = `
  (?1 IS NULL OR firstName LIKE ?1 OR businessName LIKE ?1 OR username LIKE ?1)
  AND (?2 IS NULL OR districtId = ?2)
  AND (?3 IS NULL OR commodity_ids LIKE ?3)
  AND (?4 IS NULL OR (pending_amount > 0) = ?4)`

const valuesOf = ({ search, district_id, commodity, due_amount }: PartyQuery): SqlValue[] => [
  search ? `%${search}%` : null,
  district_id ?? null,
  commodity ? `%,${commodity},%` : null,
  due_amount ? due_amount === 'True' : null,
]

/** The next ten who match, besides those that are held already. */
export async function getUserAgentsFromDB(query: PartyQuery, heldIds: readonly string[]) {
  const rows = await DatabaseHelper.query(
    `SELECT * FROM ${table}
     WHERE ${matches} AND user_id NOT IN (SELECT value FROM json_each(?5))
     ORDER BY colAIId LIMIT 10`,
    [...valuesOf(query), JSON.stringify(heldIds)],
  )
  // He may have changed something since they were copied.
  return readAnswer(longAgo, () => rows.flatMap((row) => fromRow(row) ?? []))
}

/** How many are on the phone, and how many of them match. */
export async function getTotalRecordsCount(query: PartyQuery) {
  const [counts] = await DatabaseHelper.query<{ stored: number; matching: number }>(
    `SELECT count(*) AS stored, count(*) FILTER (WHERE ${matches}) AS matching FROM ${table}`,
    valuesOf(query),
  )
  return counts!
}
