import { getMapCheckedMap, getMapCheckedString, getMapCheckedTexts, type JsonMap } from '../../src/core/json-readers'
import type { Ask, SandboxService } from '../service'
import type { Order, Trader, World } from '../world/world'
import { dateKeyOf, orderDocument, orderRow } from './order-documents'
import { createOrder } from './orders'

/** An order with what the payment screens ask for beyond its row in a list. */
export function paidOrder(world: World, viewer: Trader, order: Order, language: string) {
  const row = orderRow(world, order, language)
  const { images, is_paid, created_on, source_district, target_district } = orderDocument(world, viewer, order)
  const party = (side: typeof row.ca) => ({ ...side, full_name: side.first_name, mobile: side.username })
  const place = (district: typeof source_district) => district && { ...district, name: district.city_name.en }
  return {
    ...row,
    images,
    is_paid,
    created_on,
    updated_on: created_on,
    commodity: { ...row.commodity, id: order.commodityId },
    ca: party(row.ca),
    la: party(row.la),
    source_district: place(source_district),
    target_district: place(target_district),
  }
}

/** An order that is described only when it is paid for. */
function createPaidOrder(ask: Ask, input: JsonMap) {
  const text = (key: string) => getMapCheckedString(input, key)
  const creatorRole = text('creator_role')
  const body = {
    ca_id: text('ca_uid'),
    la_id: text('la_uid'),
    creator_role: creatorRole,
    commodity: text('commodity_id'),
    total_amount: text('total_amount'),
    source_district_id: text('source_district_id'),
    target_district_id: text('target_district_id'),
    [dateKeyOf(creatorRole)]: text('order_date'),
  }
  const answer = createOrder({ ...ask, body })
  if (answer.response_code !== 80) throw new Error(getMapCheckedString(answer, 'ui_message'))
  const orderId = getMapCheckedString(getMapCheckedMap(answer, 'data'), 'order_id')
  const order = ask.world.orders.find(({ displayId }) => displayId === orderId)
  const photos = getMapCheckedTexts(input, 'images').map((url, index) => ({
    id: `${orderId}-${index}`,
    url,
    creatorId: ask.trader.id,
    createdAt: Date.now(),
  }))
  order?.photos.push(...photos)
  return { order_id: orderId }
}

/** Orders as somebody finds and describes them who is about to pay. */
export const paidOrders: SandboxService = {
  graph: {
    types: `
      type OrderDistrict {
        _id: String
        district_id: String
        name: String
      }
      type OrderImage {
        url: String
        order_id: String
        index: Int
        image_id: String
        creator_profile_image: String
        creator_name: String
        creator_id: String
        created_on: String
      }
      extend type OrderCommodity { id: Int }
      extend type OrderParty { full_name: String mobile: String }
      extend type Order {
        created_on: String
        updated_on: String
        order_source: String
        is_paid: Boolean
        source_district: OrderDistrict
        target_district: OrderDistrict
        images: [OrderImage!]
      }
      type CreatedOrder { order_id: String! }
      input OrderInput {
        total_amount: Float
        commodity_id: Int
        ca_uid: String
        la_uid: String
        order_date: String
        source_district_id: String
        target_district_id: String
        creator_role: String
        images: [String!]
        order_source: String
      }
    `,
    queries: 'getOrderDetails(order_id: String!, lang: String): Order!',
    mutations: 'createOrder(input: OrderInput!, role: Role): CreatedOrder!',
    resolvers: {
      getOrderDetails: ({ order_id, lang }, { world, trader }) => {
        const order = world.ordersOf(trader).find(({ displayId }) => displayId === order_id)
        if (!order) throw new Error('This order is not there any more')
        return paidOrder(world, trader, order, String(lang))
      },
      createOrder: ({ input }, ask) => createPaidOrder(ask, getMapCheckedMap({ input }, 'input')),
    },
  },
}
