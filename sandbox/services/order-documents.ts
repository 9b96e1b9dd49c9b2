import { commodityItem, commodityWithId } from '../world/commodities'
import { nameIn } from '../world/name-map'
import { districtItem, placeWithId } from '../world/places'
import { isWithdrawn, type Order, type Payment, type Trader, type World } from '../world/world'
import { termsOf } from './post-orders'
import { traderItem } from './trader-documents'
import { momentOf, trucksOfOrder } from './truck-documents'

/**
 * An order and a counterparty's profile have no word for money that came back, and it counts for nothing there: it is
 * told among the payments alone.
 */
export const isKept = ({ state }: Payment) => state !== 'refunded'

const paymentsOf = (world: World, { id }: Order) =>
  world.payments.filter((payment) => payment.orderId === id && isKept(payment))

/** Nobody has paid for it yet. Whoever recorded it can cancel it, the other can reject it. */
export const mayBeTakenBack = (world: World, order: Order) =>
  !isWithdrawn(order) && paymentsOf(world, order).length === 0

export const wayBack = ({ role }: Trader, { creatorRole }: Order) => (role === creatorRole ? 'cancelled' : 'rejected')

const modes: Partial<Record<Payment['mode'], string>> = { cash: 'cash', zorvi: 'zorvi' }

const payouts: Partial<Record<Payment['state'], string>> = {
  successful: 'transaction_successful',
  in_progress: 'transaction_in_progress',
  failed: 'transaction_failed',
}

/** A payment as it stands under its order or in a counterparty's profile. */
export const paymentItem = (payment: Payment) => ({
  payment_id: payment.id,
  mode: modes[payment.mode] ?? 'bank',
  payment_type: payment.type,
  date: payment.date,
  amount: String(payment.amount),
  payout_status: payment.type === 'live' ? payouts[payment.state] : '',
  zorvi_credit_status: payment.type === 'zorvi_credit' ? 'approved' : '',
})

/** A withdrawn order is neither paid nor waits for money. */
function paymentStatus(world: World, order: Order) {
  if (isWithdrawn(order)) return ''
  return world.unsettledAmount(order) > 0 ? 'pending' : 'paid'
}

const filesOf = ({ billUrl }: Order) => (billUrl ? [{ file_id: 'ezorvi', url: billUrl }] : [])

/** A buyer dates an order by the arrival of the goods, a supplier by their dispatch. */
export const dateKeyOf = (creatorRole: string) => (creatorRole === 'ca' ? 'received_date' : 'dispatch_date')

/** What a row of a list and the order itself have in common. */
function orderItem(world: World, order: Order) {
  return {
    order_id: order.displayId,
    id: order.id,
    status: order.status,
    creator_role: order.creatorRole,
    [dateKeyOf(order.creatorRole)]: order.date,
    total_amount: String(order.amount),
    unsettled_amount: String(world.unsettledAmount(order)),
    payment_status: paymentStatus(world, order),
    ...termsOf(world, order),
  }
}

const sideOf = (world: World, id: string) => world.traderWithId(id)!

/** A row of the GraphQL service, which sends places and files as texts. */
export function orderRow(world: World, order: Order, language: string) {
  const commodity = commodityWithId(order.commodityId)!
  const script = language === 'hi' ? 'hi' : 'en'
  const party = (id: string) => {
    const trader = sideOf(world, id)
    const place = placeWithId(trader.placeId)
    const district = { district_id: place?.id, name: place?.city[script], state_name: place?.state[script] }
    return { ...traderItem(trader), district: JSON.stringify(district) }
  }
  return {
    is_via_market: false,
    image_count: order.photos.length,
    ...orderItem(world, order),
    files: JSON.stringify(filesOf(order)),
    commodity: { name: nameIn(commodity, language), url: commodityItem(commodity).url },
    ca: party(order.caId),
    la: party(order.laId),
  }
}

const placeItem = (id: string) => {
  const place = placeWithId(id)
  return place ? districtItem(place) : null
}

/** The whole order, as one of the two sees it. */
export function orderDocument(world: World, viewer: Trader, order: Order, language = 'en') {
  const [ca, la] = [sideOf(world, order.caId), sideOf(world, order.laId)]
  return {
    is_mq: false,
    quantity: String(order.quantity),
    ...orderItem(world, order),
    order_date: order.date,
    created_on: momentOf(order.createdAt),
    is_paid: paymentStatus(world, order) === 'paid',
    commodity: commodityItem(commodityWithId(order.commodityId)!),
    ca: traderItem(ca),
    la: traderItem(la),
    source_district: placeItem(order.sourceId),
    target_district: placeItem(order.targetId),
    images: order.photos.map(({ id, url, creatorId, createdAt }, index) => ({
      order_id: order.displayId,
      image_id: id,
      url,
      index,
      created_on: momentOf(createdAt),
      creator_id: creatorId,
      creator_name: sideOf(world, creatorId).name,
    })),
    files: filesOf(order),
    related_payments: paymentsOf(world, order).map(paymentItem),
    rejection_allowed: mayBeTakenBack(world, order),
    rejection_type: wayBack(viewer, order),
    logistic_bookings: trucksOfOrder(world, order, language),
  }
}

/** A row of the orders with one counterparty: of its days it names only the one by which such a list is sorted. */
export const partyOrderRow = (world: World, viewer: Trader, order: Order) => ({
  ...orderDocument(world, viewer, order),
  received_date: undefined,
  dispatch_date: undefined,
})
