import { getUserRoleEnum } from '../../core/app-preferences'
import type { PageOf } from '../../core/loading/paged-list'
import { mapOutcome, type Outcome } from '../../core/outcome'
import { currentLanguage } from '../../texts/localization'
import { listResult } from '../graphql-client'
import { inside } from '../records/fields'
import { counted, pageAfter } from '../records/pages'
import { getPartyOrders } from '../rest-client/counterparties'
import { type Order, readOrderPage } from './order'

/** What the operator's schema calls the types of our variables. */
const variableTypes = {
  role: 'Role',
  lang: 'String',
  page: 'Int',
  limit: 'Int',
  sort: 'OrderSort',
}

const names = Object.entries(variableTypes)
const party = '{ business_name first_name user_id role district profile_image is_mq }'

/** The fields that every list asks of an order, in parts: each query puts them in an order of its own. */
export const listedParts = {
  terms: 'unsettled_amount payment_status total_amount creator_role dispatch_date received_date is_via_market',
  record: 'order_id status files id image_count',
  commodity: 'commodity { name url }',
  ca: `ca ${party}`,
  la: `la ${party}`,
}

const documents = {
  getAllOrders: `query getAllOrders(${names.map(([name, type]) => `$${name}: ${type}`).join(', ')}) {
    getAllOrders(${names.map(([name]) => `${name}: $${name}`).join(', ')}) {
      page
      count
      limit
      results {
        ${listedParts.terms}
        ${listedParts.record}
        ${listedParts.commodity}
        ${listedParts.ca}
        ${listedParts.la}
      }
    }
  }`,
}

export type DateOrder = 'desc' | 'asc'

const pageSize = 20

/** One page, counted from 1, of all that the trader has bought or sold. */
export async function getOrderList(
  page: number,
  rowsBefore: number,
  dateOrder: DateOrder,
): Promise<Outcome<PageOf<Order>>> {
  const variables = {
    role: getUserRoleEnum(),
    lang: currentLanguage.peek(),
    page,
    limit: pageSize,
    sort: { order_date: dateOrder, created_on: dateOrder },
  }
  const reply = await listResult(documents.getAllOrders, variables, inside('getAllOrders', counted(readOrderPage)))
  return mapOutcome(reply, pageAfter(rowsBefore))
}

type WithCounterparty = Parameters<typeof getPartyOrders>[0]

/** One page, counted from 1, of the orders with one counterparty. */
export const getOrdersWithCounterparty = async (
  which: WithCounterparty,
  rowsHeld = 0,
): Promise<Outcome<PageOf<Order>>> => mapOutcome(await getPartyOrders(which), pageAfter(rowsHeld))
