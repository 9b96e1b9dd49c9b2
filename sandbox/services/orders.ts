import { getMapCheckedList, getMapCheckedMap, getMapCheckedString, type JsonMap } from '../../src/core/json-readers'
import { billAt } from '../bills'
import { graphPage, pageOf } from '../list-pages'
import { type Ask, done, refused, type SandboxService } from '../service'
import { commodityItem, commodityWithId } from '../world/commodities'
import { nameIn } from '../world/name-map'
import { hasPartIn, latestFirst, type Order, type Trader, type World } from '../world/world'
import { dateKeyOf, mayBeTakenBack, orderDocument, orderRow, partyOrderRow, wayBack } from './order-documents'
import { isManagedPost, keepTerms, postOrderedOn } from './post-orders'
import { reminders } from './reminders'
import { fitsFilters, isUnpaid, orderFilters } from './unpaid-orders'

const isDay = (text: string) => /^\d{4}-\d\d-\d\d$/.test(text) && !Number.isNaN(Date.parse(text))

/** Whoever pays for a new order says from where to where it went; otherwise it goes from the supplier to the buyer. */
function placesOf(world: World, body: JsonMap, { caId, laId }: Pick<Order, 'caId' | 'laId'>) {
  const placeId = (key: string, owner: string) =>
    getMapCheckedString(body, key) || (world.traderWithId(owner)?.placeId ?? '')
  return { sourceId: placeId('source_district_id', laId), targetId: placeId('target_district_id', caId) }
}

export function createOrder(ask: Ask) {
  const { world, trader, body } = ask
  const text = (key: string) => getMapCheckedString(body, key)
  const sides = { caId: text('ca_id'), laId: text('la_id') }
  const party = world.traderWithId(trader.role === 'ca' ? sides.laId : sides.caId)
  const creatorRole = trader.role || 'la'
  const date = text(dateKeyOf(creatorRole))
  const amount = Number(text('total_amount'))
  const commodity = commodityWithId(Number(text('commodity')))
  if (!hasPartIn(trader, sides) || !party || !world.canTrade(trader, party))
    return refused('Please choose a counterparty')
  if (text('creator_role') !== creatorRole) return refused('Please sign in again')
  if (!commodity) return refused('Please choose a commodity')
  if (!isDay(date)) return refused('Please choose a date')
  const post = postOrderedOn(ask)
  const billUrl = text('ezorvi_link')
  const bill = billAt(world, billUrl)
  if (billUrl && bill?.traderId !== trader.id) return refused('There is no such bill')
  if (bill && bill.content.total_payable_amount !== String(amount)) return refused('The bill is about another amount')
  const most = bill || isManagedPost(world, post) ? Number.POSITIVE_INFINITY : 10_000_000
  if (!Number.isInteger(amount) || amount < 1 || amount > most) return refused('Please check the amount')
  const id = world.nextId()
  const order: Order = {
    id,
    displayId: `ZO${id}`,
    ...sides,
    creatorRole,
    commodityId: commodity.id,
    amount,
    quantity: 0,
    unit: '',
    ...placesOf(world, body, sides),
    date,
    createdAt: Date.now(),
    // For a managed client, customer care decides.
    status: trader.isManagedClient || party.isManagedClient ? 'pending' : 'approved',
    photos: [],
    ...(billUrl && { billUrl }),
  }
  world.orders.push(order)
  if (post) keepTerms(ask, order, post)
  if (!world.partiesOf(trader).includes(party)) world.partnerships.push({ ...sides, since: Date.now() })
  return done({ id, order_id: order.displayId }, 'Order added')
}

/** Answers about one of the trader's own orders. */
const withOrder = (work: (ask: Ask, order: Order) => ReturnType<typeof done>) => (ask: Ask) => {
  const order = ask.world.ordersOf(ask.trader).find(({ displayId }) => displayId === ask.params.id)
  return order ? work(ask, order) : refused('This order is not there any more', 90)
}

/** Which order was asked for isn't repeated. */
const show = withOrder(({ world, trader, query }, order) =>
  done({ ...orderDocument(world, trader, order, query.lang), order_id: undefined }),
)

const takeBack = withOrder(({ world, trader, body }, order) => {
  const status = getMapCheckedString(body, 'status')
  if (order.status === 'rejected') return refused('This order has been rejected')
  if (order.status === 'cancelled') return refused('This order has been cancelled')
  if (!mayBeTakenBack(world, order)) return refused('This order has been paid for')
  if (status !== wayBack(trader, order)) return refused('This can not be done with this order')
  order.status = wayBack(trader, order)
  return done(orderDocument(world, trader, order))
})

/** Appends whatever comes: a file that is sent twice is there twice. */
const appendImages = withOrder(({ trader, body }, order) => {
  const photos = getMapCheckedList(body, 'images', (image) => ({
    id: getMapCheckedString(image, 'image_id'),
    url: getMapCheckedString(image, 'url'),
    creatorId: trader.id,
    createdAt: Date.now(),
  }))
  if (photos.some(({ id, url }) => !id || !url)) return refused('A file has no address')
  order.photos.push(...photos)
  return done({}, 'Files added')
})

function sortedOrders(world: World, trader: Trader, isAscending: boolean) {
  const orders = world.ordersOf(trader).sort(latestFirst)
  return isAscending ? orders.reverse() : orders
}

function withCounterparty({ world, trader, query }: Ask) {
  const orders = sortedOrders(world, trader, query.sort_type === 'ascending').filter(
    ({ caId, laId }) => query.cp_id === caId || query.cp_id === laId,
  )
  const results = pageOf(orders, Number(query.page), 10)
  return done({ count: orders.length, results: results.map((order) => partyOrderRow(world, trader, order)) })
}

export const orders: SandboxService = {
  signedIn: {
    'POST APP /v2/order/create/new': createOrder,
    'GET APP /order/details/:id': show,
    'PUT APP /v2/order/cancel/order/:id': takeBack,
    'PUT APP /order/append/images/:id': appendImages,
    'GET APP /v2/order/paginated/individual/order': withCounterparty,
    ...reminders,
  },
  graph: {
    types: `
      type OrderConfig {
        unsettled_order_count: Int!
        "A JSON text: the commodities that the trader deals in."
        favourite_commodities: String!
      }
      enum SortOrder { asc desc }
      input OrderSort {
        order_date: SortOrder
        created_on: SortOrder
      }
      type OrderCommodity {
        "In the language that was asked for."
        name: String
        url: String
      }
      type OrderParty {
        user_id: String!
        first_name: String
        business_name: String
        role: Role
        "A JSON text."
        district: String
        profile_image: String
        is_mq: Boolean
      }
      type Order {
        order_id: String!
        id: Int!
        status: String
        creator_role: Role
        received_date: String
        dispatch_date: String
        total_amount: String
        unsettled_amount: String
        payment_status: String
        is_via_market: Boolean
        image_count: Int
        "A JSON text."
        files: String
        commodity: OrderCommodity
        ca: OrderParty
        la: OrderParty
      }
      ${orderFilters}
      type OrderPage {
        page: Int!
        count: Int!
        limit: Int!
        results: [Order!]!
      }
    `,
    queries: `
      getOrderConfig(role: Role, lang: String): OrderConfig!
      getAllOrders(role: Role, lang: String, page: Int, limit: Int, filters: OrderFilters, sort: OrderSort): OrderPage!
    `,
    resolvers: {
      getOrderConfig: ({ lang }, { world, trader }) => ({
        unsettled_order_count: world.ordersOf(trader).filter((order) => isUnpaid(world, order)).length,
        favourite_commodities: JSON.stringify(
          trader.commodityIds.map((id) => {
            const commodity = commodityWithId(id)!
            return { id, url: commodityItem(commodity).url, name: nameIn(commodity, String(lang)) }
          }),
        ),
      }),
      getAllOrders: (args, { world, trader }) => {
        const filters = getMapCheckedMap(args, 'filters')
        const found = sortedOrders(world, trader, getMapCheckedMap(args, 'sort').order_date === 'asc').filter((order) =>
          fitsFilters(world, order, filters),
        )
        return graphPage(found, args, (order, language) => orderRow(world, order, language))
      },
    },
  },
}
