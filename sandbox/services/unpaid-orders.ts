/*
 * Tells which orders still have money to settle and which ones fit the filters of a list, whose
 * GraphQL input types stand beside the code that reads them.
 */
import { getMapCheckedDouble, getMapCheckedMap, getMapCheckedTexts, type JsonMap } from '../../src/core/json-readers'
import type { Order, World } from '../world/world'

/** An order for which a payment can be made or recorded. */
export const isUnpaid = (world: World, order: Order) => order.status === 'approved' && world.unsettledAmount(order) > 0

export const orderFilters = `
  input AmountFilter { gt: Float }
  input TextFilter { eq: String nin: [String!] }
  input OrderFilters {
    unsettled_amount: AmountFilter
    status: TextFilter
    ca_uid: TextFilter
    la_uid: TextFilter
  }
`

/**
 * Without eq any text is wanted, but nin still applies: a text named in both is left out.
 */
function fitsText(text: string, filter: JsonMap) {
  const isWanted = filter.eq === undefined || filter.eq === text
  return isWanted && !getMapCheckedTexts(filter, 'nin').includes(text)
}

/** Whether an order is among those that a list asks for. */
export function fitsFilters(world: World, order: Order, filters: JsonMap) {
  // The comparison is strict, so gt: 0 drops an order with nothing left to settle. The four
  // conditions must all hold.
  const amount = getMapCheckedMap(filters, 'unsettled_amount')
  return (
    (amount.gt === undefined || world.unsettledAmount(order) > getMapCheckedDouble(amount, 'gt')) &&
    fitsText(order.status, getMapCheckedMap(filters, 'status')) &&
    fitsText(order.caId, getMapCheckedMap(filters, 'ca_uid')) &&
    fitsText(order.laId, getMapCheckedMap(filters, 'la_uid'))
  )
}
